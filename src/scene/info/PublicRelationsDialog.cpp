#include "scene/info/PublicRelationsDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void PublicRelationsDialog::show(const std::string&, const std::string&, int32_t,
                                 Later<void()> callback) {
  notBuiltYet("PublicRelationsDialog");
  callback();
}

}  // namespace yolkmote
