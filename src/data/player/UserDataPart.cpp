/*
 * Hands a part its record, or throws until init supplies one.
 */
#include "data/player/UserDataPart.h"

namespace yolkmote {

UserData& UserDataPart::data() const {
  if (!data_) throw std::logic_error("there is no player before the login");
  return *data_;
}

}  // namespace yolkmote
