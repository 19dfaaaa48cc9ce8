#pragma once

#include <string>

#include "platform/runtime/Value.h"

namespace yolkmote {

/// Enciphers request bodies and deciphers answers with the key of the session: AES-128 in CBC mode,
/// the initialisation vector behind the ciphertext.
class AESEncryptor {
 public:
  static constexpr size_t KEY_LENGTH = 16;

  /// Throws for a key of another length, and keeps the one before.
  void setKeyBytes(runtime::Bytes key);

  runtime::Bytes encrypt(const runtime::Bytes& body) const;
  /// The enciphered body as the Base64 text of a form field.
  std::string encryptForBase64(const runtime::Bytes& body) const;
  /// Throws DataError for what was not enciphered with this key.
  runtime::Bytes decrypt(const runtime::Bytes& payload) const;

  /// Each byte is 0 to 254, as the server expects of a vector.
  static runtime::Bytes generateRandomBytes(size_t count);

 private:
  runtime::Bytes key_;
};

}  // namespace yolkmote
