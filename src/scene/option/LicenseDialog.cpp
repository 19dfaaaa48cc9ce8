/*
 * Hands the text that the layout's message field already holds to setLongText.
 */
#include "scene/option/LicenseDialog.h"

namespace yolkmote {

void LicenseDialog::layoutBuilt(const BuildResult&) {
  setLongText("scroll", "message", part<quorral::TextField>("message")->text());
  backOnTap("btn_close");
}

}  // namespace yolkmote
