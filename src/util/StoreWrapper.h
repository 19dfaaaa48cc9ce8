#pragma once

#include <functional>
#include <memory>
#include <string>

#include "platform/runtime/ObjectStore.h"

namespace yolkmote {

/// One opened store. Failures are logged and answered, never thrown.
class StoreWrapper {
 public:
  /// False when the store can't be opened.
  bool bind(const std::string& name);
  /// The same for a store of secrets.
  bool bindSecret(const std::string& name);

  const std::string& name() const { return data().name(); }
  runtime::ObjectStore& data() const { return *store_; }

  using Completion = std::function<void(bool)>;
  /// Writes the store; the completion hears whether it is on the device, before this returns.
  bool flush(const Completion& completion = {});
  /// Writes the store and lets go of it.
  bool close(const Completion& completion = {});
  /// Empties the store, on the device too.
  bool erase();
  /// The same, but what it held is kept beside.
  bool putAside();
  void destroy() { store_.reset(); }

 private:
  template <class Store>
  bool open(const std::string& name);
  static bool attempt(const std::function<void()>& work);

  std::unique_ptr<runtime::ObjectStore> store_;
};

}  // namespace yolkmote
