#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/runtime/Value.h"

namespace runtime {

/// AES-128 in CBC mode with PKCS#5 padding. The key and the first vector have 16 bytes each, or
/// std::invalid_argument is thrown. Deciphering throws DataError for what was not enciphered so.
Bytes encryptAes(const Bytes& plain, const Bytes& key, const Bytes& iv);
Bytes decryptAes(const Bytes& enciphered, const Bytes& key, const Bytes& iv);

Bytes sha256(const Bytes& data);
Bytes hmacSha1(const Bytes& key, const Bytes& data);
Bytes hmacSha256(const Bytes& key, const Bytes& data);

/// Bytes that nobody can guess. For everything that tests must foresee there is random().
Bytes randomBytes(size_t count);
/// An id that nobody can guess, like 0f8fad5b-d9cb-469f-a165-70867728950e.
std::string randomUuid();

/// Whether the owner of the public key (PEM) signed these bytes. An Ed25519 key signs them as they
/// are, an RSA or elliptic-curve key their SHA-256. Throws DataError when the key is none.
bool isSignedBy(std::string_view publicKey, const Bytes& data, const Bytes& signature);

/// Standard Base64 with its padding; reading throws DataError for any other character.
std::string toBase64(const Bytes& data);
Bytes fromBase64(std::string_view text);
/// Lower-case hexadecimal digits.
std::string toHex(const Bytes& data);

/// zlib streams, packed as small as can be. Unpacking throws DataError for a broken or cut stream,
/// and for one that holds more than `atMost` bytes.
Bytes deflate(const Bytes& data);
Bytes inflate(const Bytes& packed, size_t atMost);

}  // namespace runtime
