/*
 * Holds the one installed phone, which current, install and openExtension share; opening an
 * extension throws until there is one.
 */
#include "platform/phone/Phone.h"

namespace phone {

namespace {
std::shared_ptr<Phone> installed;
}

// The reference follows a later install; copy the pointer to hold on to a phone.
const std::shared_ptr<Phone>& current() {
  return installed;
}

void install(std::shared_ptr<Phone> phone) {
  installed = std::move(phone);
}

std::unique_ptr<NativeContext> openExtension(const std::string& extensionId,
                                             const std::string& contextType) {
  if (!installed) throw MissingExtension("this machine is no phone");
  return installed->open(extensionId, contextType);
}

}  // namespace phone
