/*
 * Checks that encryption gives Base64 text which decodes to AES ciphertext followed by its 16-byte
 * vector, and that unusable keys and payloads end in exceptions. Random bytes are checked to stop
 * at 254.
 */
#include "net/AESEncryptor.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote {
namespace {

using runtime::Bytes;

TEST(AESEncryptor, CarriesTheVectorBehindTheCiphertext) {
  const Bytes key(16, 7);
  AESEncryptor encryptor;
  encryptor.setKeyBytes(key);
  // The lengths lie on both sides of a block boundary: 15 bytes pad to 16 and 16 pad to 32, so
  // their payloads have 32 and 48 bytes.
  for (const size_t length : {0, 1, 15, 16, 100}) {
    const Bytes body(length, 'x');
    const Bytes payload = runtime::fromBase64(encryptor.encryptForBase64(body));
    // Padding adds 1 to 16 bytes.
    ASSERT_EQ(payload.size(), (length / 16 + 1) * 16 + 16);
    const Bytes vector(payload.end() - 16, payload.end());
    EXPECT_EQ(runtime::decryptAes({payload.begin(), payload.end() - 16}, key, vector), body);
    EXPECT_EQ(encryptor.decrypt(payload), body);
  }
  // Two encryptions of the same empty body must differ, which a reused vector would break.
  EXPECT_NE(encryptor.encryptForBase64({}), encryptor.encryptForBase64({}));
}

TEST(AESEncryptor, RefusesWrongKeysAndPayloads) {
  AESEncryptor encryptor;
  EXPECT_ANY_THROW(encryptor.encryptForBase64({1}));
  encryptor.setKeyBytes(Bytes(16, 7));
  const Bytes payload = runtime::fromBase64(encryptor.encryptForBase64({1, 2}));
  EXPECT_THROW(encryptor.setKeyBytes(Bytes(15)), std::invalid_argument);
  // The refused 15-byte key must leave the earlier one in use.
  EXPECT_EQ(encryptor.decrypt(payload), Bytes({1, 2}));

  // 15 bytes can't hold a vector, 16 leave no ciphertext behind it, and 40 leave 24, which isn't a
  // whole number of blocks.
  EXPECT_THROW(encryptor.decrypt(Bytes(15)), runtime::DataError);
  EXPECT_THROW(encryptor.decrypt(Bytes(16)), runtime::DataError);
  EXPECT_THROW(encryptor.decrypt(Bytes(40)), runtime::DataError);
}

TEST(AESEncryptor, RandomBytesLeaveOut255) {
  const Bytes bytes = AESEncryptor::generateRandomBytes(20'000);
  EXPECT_EQ(std::ranges::count(bytes, 255), 0);
  EXPECT_GT(std::ranges::count(bytes, 254), 0);
}

}  // namespace
}  // namespace yolkmote
