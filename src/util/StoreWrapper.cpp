/*
 * Holds at most one store and passes opening, writing and erasing through attempt(), which turns
 * an exception into a logged warning and false.
 */
#include "util/StoreWrapper.h"

#include "platform/runtime/SecretStore.h"
#include "util/Logger.h"

namespace yolkmote {

bool StoreWrapper::attempt(const std::function<void()>& work) {
  try {
    work();
    return true;
  } catch (const std::exception& error) {
    Logger::warn("StoreWrapper: {}", error);
    return false;
  }
}

template <class Store>
bool StoreWrapper::open(const std::string& name) {
  // The old store goes first, so after a failure none is left, and data() must not be called.
  destroy();
  return attempt([&] { store_ = std::make_unique<Store>(name); });
}
bool StoreWrapper::bind(const std::string& name) {
  return open<runtime::ObjectStore>(name);
}
bool StoreWrapper::bindSecret(const std::string& name) {
  return open<runtime::SecretStore>(name);
}

bool StoreWrapper::flush(const Completion& completion) {
  // Without a store the completion isn't called.
  if (!store_) return false;
  const bool isWritten = attempt([&] { store_->flush(); });
  if (completion) completion(isWritten);
  return isWritten;
}

bool StoreWrapper::close(const Completion& completion) {
  const bool isWritten = flush(completion);
  // Lets go even if writing failed; the completion has run by then, with the store still open.
  destroy();
  return isWritten;
}

bool StoreWrapper::erase() {
  return store_ && attempt([this] { store_->erase(); });
}
bool StoreWrapper::putAside() {
  return store_ && attempt([this] { store_->putAside(); });
}

}  // namespace yolkmote
