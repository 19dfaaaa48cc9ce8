#pragma once

#include <optional>
#include <string>

#include "platform/runtime/Object.h"

namespace runtime {

/// The desktop's own place for secrets: texts under names.
class Keyring {
 public:
  virtual ~Keyring() = default;
  /// Nothing, too, when the keyring doesn't answer or stays locked.
  virtual std::optional<std::string> find(const std::string& name) = 0;
  /// True when the keyring answers that it has no such secret, not even a locked one.
  virtual bool lacks(const std::string& name) = 0;
  /// False when the keyring doesn't answer.
  virtual bool keep(const std::string& name, const std::string& secret) = 0;
};

/// The keyring of the user who is logged in. It may ask the user to unlock it.
class DesktopKeyring : public Keyring {
 public:
  /// The application's name keeps its secrets apart from others'.
  explicit DesktopKeyring(std::string application) : application_(std::move(application)) {}

  std::optional<std::string> find(const std::string& name) override;
  bool lacks(const std::string& name) override;
  bool keep(const std::string& name, const std::string& secret) override;

 private:
  std::string application_;
};

/// The keyring that secret stores use. None at the start, so that tests leave the user's alone.
const Ptr<Keyring>& keyring();
void installKeyring(Ptr<Keyring> keyring);

}  // namespace runtime
