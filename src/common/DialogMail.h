#pragma once

#include <string>

#include "util/MessageTypes.h"

namespace yolkmote {

struct SystemMailData;

/// What a mail asks for. Its address may begin with prefixes ("type#13!present#2!https://…"), and
/// its message may be a JSON object whose fields replace them.
struct DialogMail {
  static DialogMail read(const SystemMailData& mail);

  std::string title, message, page, picture;
  int32_t dialogType = -1;  ///< of LocalMessageDialog; -1 takes MessageDialog with the next two
  int32_t messageType = MessageTypes::TYPE_SYSTEMMAIL_URL;
  int32_t bgType = 0;
  bool external = false;  ///< the page opens in the browser
  bool direct = false;    ///< and without a question
  bool isReview = false, isPr = false;
  std::string scene, flat;  ///< where the first and the third answer lead
  int32_t flatParam = 0;
  int32_t presentId = 0, premiumId = 0;
  std::string installUrl;
  bool installExternal = false;
};

}  // namespace yolkmote
