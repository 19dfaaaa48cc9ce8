/*
 * Checks encryption, digests, Base64, signatures and compression, mostly against fixed known
 * answers. Damaged input has to end in a DataError, whereas a signature that doesn't fit is an
 * ordinary false and a key of the wrong length is an invalid_argument.
 */
#include "platform/runtime/Crypto.h"

#include <gtest/gtest.h>

#include "platform/runtime/ByteStream.h"

namespace runtime {
namespace {

// A plain literal ends at its first zero byte when it becomes a string_view. That is why the iv
// below, which starts with 0, is written as a list of numbers.
Bytes bytes(std::string_view text) {
  return {text.begin(), text.end()};
}

TEST(Crypto, AesMatchesKnownAnswersAndRefusesDamage) {
  const Bytes key = bytes("\x2b\x7e\x15\x16\x28\xae\xd2\xa6\xab\xf7\x15\x88\x09\xcf\x4f\x3c");
  const Bytes iv = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};
  const Bytes plain = bytes("\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a");
  const Bytes enciphered = encryptAes(plain, key, iv);
  // The known answer covers the first block, which is 16 bytes or 32 hex digits; the second block
  // is padding.
  EXPECT_EQ(toHex(enciphered).substr(0, 32), "7649abac8119b246cee98e9b12e9197d");
  EXPECT_EQ(enciphered.size(), 32u) << "a full block gets a block of padding";
  EXPECT_EQ(decryptAes(enciphered, key, iv), plain);
  // Empty data still becomes a block of padding, so it can be told from no data at all, which is
  // refused below.
  EXPECT_EQ(decryptAes(encryptAes({}, key, iv), key, iv), Bytes());

  Bytes cut = enciphered;
  // The remaining 31 bytes are not a whole number of blocks.
  cut.pop_back();
  EXPECT_THROW(decryptAes(cut, key, iv), DataError);
  EXPECT_THROW(decryptAes({}, key, iv), DataError);
  // The result carries no checksum, so a wrong key shows in the padding alone. By chance it can
  // leave valid padding, so this check relies on the fixed values used here.
  EXPECT_THROW(decryptAes(enciphered, iv, iv), DataError);
  EXPECT_THROW(encryptAes(plain, bytes("short"), iv), std::invalid_argument);
}

TEST(Crypto, DigestsMatchKnownAnswers) {
  const Bytes text = bytes("what do ya want for nothing?"), key = bytes("Jefe");
  EXPECT_EQ(toHex(sha256(bytes("abc"))),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(toHex(hmacSha1(key, text)), "effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");
  EXPECT_EQ(toHex(hmacSha256(key, text)),
            "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
  // Two equal results are possible in theory, with a chance of 1 in 2 to the power of 128.
  EXPECT_NE(randomBytes(16), randomBytes(16));
}

TEST(Crypto, Base64TakesOnlyItsOwn) {
  // The lengths cover both kinds of padding and none, and the last case yields the two special
  // characters + and /.
  const std::pair<const char*, const char*> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF\xFE?", "+//+Pw=="}};
  for (const auto& [plain, text] : cases) {
    EXPECT_EQ(toBase64(bytes(plain)), text);
    EXPECT_EQ(fromBase64(text), bytes(plain));
  }
  // Decoding is strict: missing or misplaced padding, spaces, line ends and the "-" of the URL
  // alphabet are refused, not skipped.
  for (const char* broken : {"Zg", "Zg=a", "Z===", "====", "Zm9v\n", "Zm 9", "Zm9-", "Zm*v"})
    EXPECT_THROW(fromBase64(broken), DataError) << broken;
}

TEST(Crypto, ChecksSignatures) {
  struct {
    const char *key, *signature;
  } const cases[] = {
      {"-----BEGIN PUBLIC KEY-----\n"
       "MCowBQYDK2VwAyEAx8FAG/DQWZLN6vQR5EPG9L17AVkrevqEMiMBGVU+/sM=\n"
       "-----END PUBLIC KEY-----\n",
       "5Q0AWOazJW0lVp+7DJWhmgSqL+5wiORFf9MqEXsXNNohFaYKj2sx7ZejJFuVZ4DMm3T44ZYKTXThllFNYsGmBQ=="},
      {"-----BEGIN PUBLIC KEY-----\n"
       "MFkwEwYHKoZIzj0CAQYIKoZIzj0DAQcDQgAERFef8kX6cBsr1XDGsA4isqw34arQ\n"
       "FN2MBd/gXWeN/d/vVdYIxWWAT3da/9qXDbKtzRI27JC7tf+XqZsYUcgtVA==\n"
       "-----END PUBLIC KEY-----\n",
       "MEUCIQDSqxQ3R9qXvp88cU/7bmjY23PhMj01ZxdWxxxiazASpAIgJmZQosOKycApwtag6oMj3FYHV/"
       "ibvNOIq8sGvJqOlNE="},
  };
  // Each signature belongs to the exact bytes of "the module". One changed letter, or data that is
  // no signature at all, gives false and no exception.
  for (const auto& [key, signature] : cases) {
    EXPECT_TRUE(isSignedBy(key, bytes("the module"), fromBase64(signature)));
    EXPECT_FALSE(isSignedBy(key, bytes("the Module"), fromBase64(signature)));
    EXPECT_FALSE(isSignedBy(key, bytes("the module"), bytes("nothing")));
  }
  // A signature made for the other key is false as well, while a key that can't be read throws.
  EXPECT_FALSE(isSignedBy(cases[0].key, bytes("the module"), fromBase64(cases[1].signature)));
  EXPECT_THROW(isSignedBy("no key", {}, {}), DataError);
}

TEST(Crypto, InflateIsBoundedAndRefusesDamage) {
  Bytes data(30'000);
  // The product is shifted before the cast keeps its low byte. The largest one, 29,999 squared, is
  // below 900 million.
  for (size_t i = 0; i < data.size(); ++i) data[i] = static_cast<uint8_t>(i * i >> 8);
  const Bytes packed = deflate(data);
  // These two bytes are the zlib header for the highest compression level.
  EXPECT_EQ(packed[0] << 8 | packed[1], 0x78DA);
  EXPECT_EQ(inflate(packed, data.size()), data);
  EXPECT_EQ(inflate(deflate({}), 0), Bytes());
  // The second argument is the largest size allowed: the exact size passes, and one byte less is
  // refused.
  EXPECT_THROW(inflate(packed, data.size() - 1), DataError);
  for (size_t length = 0; length < packed.size(); length += 97)
    EXPECT_THROW(inflate({packed.begin(), packed.begin() + length}, data.size()), DataError);
  for (size_t i = 0; i < packed.size(); i += 97) {
    Bytes noisy = packed;
    noisy[i] ^= 0x55;
    // The limit is ten times the real size, so that it leaves room and the damage itself has to be
    // noticed. Where changed data can still be unpacked, the checksum at the end of a zlib stream
    // gives it away.
    EXPECT_THROW(inflate(noisy, 10 * data.size()), DataError) << i;
  }
}

}  // namespace
}  // namespace runtime
