#include "net/AESEncryptor.h"

#include <stdexcept>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote {

using runtime::Bytes;

namespace {
constexpr size_t VECTOR_LENGTH = 16;
}  // namespace

void AESEncryptor::setKeyBytes(Bytes key) {
  if (key.size() != KEY_LENGTH) throw std::invalid_argument("key length must be 16");
  key_ = std::move(key);
}

Bytes AESEncryptor::encrypt(const Bytes& body) const {
  const Bytes vector = generateRandomBytes(VECTOR_LENGTH);
  Bytes enciphered = runtime::encryptAes(body, key_, vector);
  enciphered.insert(enciphered.end(), vector.begin(), vector.end());
  return enciphered;
}

std::string AESEncryptor::encryptForBase64(const Bytes& body) const {
  return runtime::toBase64(encrypt(body));
}

Bytes AESEncryptor::decrypt(const Bytes& payload) const {
  if (payload.size() < VECTOR_LENGTH) throw runtime::DataError("an answer without its vector");
  const auto vector = payload.end() - VECTOR_LENGTH;
  return runtime::decryptAes({payload.begin(), vector}, key_, {vector, payload.end()});
}

Bytes AESEncryptor::generateRandomBytes(size_t count) {
  Bytes bytes = runtime::randomBytes(count);
  for (uint8_t& byte : bytes) {
    while (byte == 255) byte = runtime::randomBytes(1).front();
  }
  return bytes;
}

}  // namespace yolkmote
