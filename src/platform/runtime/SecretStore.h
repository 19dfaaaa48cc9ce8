#pragma once

#include "platform/runtime/ObjectStore.h"

namespace runtime {

/// A store for secrets. It lies in the keyring where one is installed and answers, else in an
/// enciphered file whose key stands in a file of its own. Can't be opened while the keyring that
/// holds it doesn't answer; once that keyring has lost it, the store is lost. Always durable.
class SecretStore : public ObjectStore {
 public:
  explicit SecretStore(std::string name);

 private:
  /// Makes a key when there is none.
  static Bytes readKey();
  [[noreturn]] void missInKeyring() const;

  void save(const Bytes& content, bool durably) override;
};

}  // namespace runtime
