#include "platform/runtime/Keyring.h"

#include <libsecret/secret.h>

#include <memory>

#include "platform/runtime/Owned.h"

namespace runtime {

namespace {

const SecretSchema SCHEMA = {
    "org.freedesktop.Secret.Generic",
    SECRET_SCHEMA_NONE,
    {{"application", SECRET_SCHEMA_ATTRIBUTE_STRING}, {"name", SECRET_SCHEMA_ATTRIBUTE_STRING}}};

Ptr<Keyring>& current() {
  static Ptr<Keyring> keyring;
  return keyring;
}

}  // namespace

std::optional<std::string> DesktopKeyring::find(const std::string& name) {
  const Owned<char, secret_password_free> secret(
      secret_password_lookup_sync(&SCHEMA, nullptr, nullptr, "application", application_.c_str(),
                                  "name", name.c_str(), nullptr));
  if (!secret) return {};
  return secret.get();
}

bool DesktopKeyring::lacks(const std::string& name) {
  GError* error = nullptr;
  GList* found =
      secret_password_search_sync(&SCHEMA, SECRET_SEARCH_NONE, nullptr, &error, "application",
                                  application_.c_str(), "name", name.c_str(), nullptr);
  const bool isAnswered = !error, isFound = found;
  g_clear_error(&error);
  g_list_free_full(found, g_object_unref);
  return isAnswered && !isFound;
}

bool DesktopKeyring::keep(const std::string& name, const std::string& secret) {
  return secret_password_store_sync(
      &SCHEMA, SECRET_COLLECTION_DEFAULT, (application_ + ": " + name).c_str(), secret.c_str(),
      nullptr, nullptr, "application", application_.c_str(), "name", name.c_str(), nullptr);
}

const Ptr<Keyring>& keyring() {
  return current();
}

void installKeyring(Ptr<Keyring> keyring) {
  current() = std::move(keyring);
}

}  // namespace runtime
