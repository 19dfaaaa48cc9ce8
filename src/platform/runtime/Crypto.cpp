/*
 * Wraps OpenSSL and zlib in functions that take and return whole byte arrays. The ciphers share
 * runAes(), the plain and keyed digests each have a helper that takes the kind of digest, and a
 * UUID is random bytes passed through toHex(). Input that can't be decoded is reported as
 * DataError, while other failures of the libraries throw standard exceptions. Where failure is
 * expected, OpenSSL's error queue is emptied, since it belongs to the thread and would otherwise
 * show old errors to later calls.
 */
#include "platform/runtime/Crypto.h"

#include <openssl/bio.h>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <zlib.h>

#include <algorithm>
#include <stdexcept>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Owned.h"

namespace runtime {

namespace {

constexpr size_t AES_BLOCK = 16;

Bytes runAes(const Bytes& input, const Bytes& key, const Bytes& iv, bool encrypt) {
  if (key.size() != AES_BLOCK || iv.size() != AES_BLOCK)
    throw std::invalid_argument("key and vector must have 16 bytes");
  const Owned<EVP_CIPHER_CTX, EVP_CIPHER_CTX_free> cipher(EVP_CIPHER_CTX_new());
  // Padding adds 1 to 16 bytes when enciphering, so 16 bytes become 32 and an empty input becomes
  // 16. The real length is known only after the final step.
  Bytes output(input.size() + AES_BLOCK);
  int length = 0, rest = 0;
  if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, key.data(), iv.data(),
                         encrypt) ||
      !EVP_CipherUpdate(cipher.get(), output.data(), &length, input.data(),
                        static_cast<int>(input.size())) ||
      !EVP_CipherFinal_ex(cipher.get(), output.data() + length, &rest)) {
    ERR_clear_error();
    // When deciphering, a wrong key shows itself only by broken padding, which it may by chance
    // leave intact. Success therefore doesn't prove that the key was right.
    throw DataError("the data was not enciphered with this key");
  }
  output.resize(length + rest);
  return output;
}

Bytes digest(const EVP_MD* kind, const Bytes& data) {
  Bytes result(EVP_MD_get_size(kind));
  if (!EVP_Digest(data.data(), data.size(), result.data(), nullptr, kind, nullptr))
    throw std::runtime_error("no digest");
  return result;
}

Bytes hmac(const EVP_MD* kind, const Bytes& key, const Bytes& data) {
  Bytes result(EVP_MD_get_size(kind));
  if (!HMAC(kind, key.data(), static_cast<int>(key.size()), data.data(), data.size(), result.data(),
            nullptr))
    throw std::runtime_error("no digest");
  return result;
}

}  // namespace

Bytes encryptAes(const Bytes& plain, const Bytes& key, const Bytes& iv) {
  return runAes(plain, key, iv, true);
}
Bytes decryptAes(const Bytes& enciphered, const Bytes& key, const Bytes& iv) {
  return runAes(enciphered, key, iv, false);
}

Bytes sha256(const Bytes& data) {
  return digest(EVP_sha256(), data);
}
Bytes hmacSha1(const Bytes& key, const Bytes& data) {
  return hmac(EVP_sha1(), key, data);
}
Bytes hmacSha256(const Bytes& key, const Bytes& data) {
  return hmac(EVP_sha256(), key, data);
}

Bytes randomBytes(size_t count) {
  Bytes bytes(count);
  if (RAND_bytes(bytes.data(), static_cast<int>(count)) != 1)
    throw std::runtime_error("the machine gives no random bytes");
  return bytes;
}

std::string randomUuid() {
  std::string id = toHex(randomBytes(16));
  // Goes from the back, so that a dash doesn't shift the places still to come; the 32 digits end
  // up in groups of 8, 4, 4, 4 and 12.
  for (const size_t dash : {20, 16, 12, 8}) id.insert(dash, "-");
  return id;
}

bool isSignedBy(std::string_view publicKey, const Bytes& data, const Bytes& signature) {
  const Owned<BIO, BIO_free> text(
      BIO_new_mem_buf(publicKey.data(), static_cast<int>(publicKey.size())));
  const Owned<EVP_PKEY, EVP_PKEY_free> key(
      PEM_read_bio_PUBKEY(text.get(), nullptr, nullptr, nullptr));
  const Owned<EVP_MD_CTX, EVP_MD_CTX_free> check(EVP_MD_CTX_new());
  // The digest is left null, so the type of the key decides it. Without a readable key the check
  // is never set up, which throws below, whereas a signature that doesn't match only gives false.
  const bool ready = key && EVP_DigestVerifyInit(check.get(), nullptr, nullptr, nullptr, key.get());
  // Compared with 1 because errors may come back as negative numbers, which would count as true.
  const bool valid = ready && EVP_DigestVerify(check.get(), signature.data(), signature.size(),
                                               data.data(), data.size()) == 1;
  ERR_clear_error();
  if (!ready) throw DataError("no public key");
  return valid;
}

std::string toBase64(const Bytes& data) {
  // Four characters for every three bytes begun: 4 bytes give 8 characters. The encoder also
  // writes a closing zero, which falls on the string's own terminator.
  std::string text((data.size() + 2) / 3 * 4, '\0');
  EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), data.data(),
                  static_cast<int>(data.size()));
  return text;
}

Bytes fromBase64(std::string_view text) {
  // Counts from the first equals sign to the end, so one in the middle makes the number too large
  // or fails the check of the ending. The limit of 2 must be tested before substr(), which would
  // throw for a larger number.
  const size_t padding = text.size() - std::min(text.find('='), text.size());
  Bytes data(text.size() / 4 * 3);
  // The decoder takes padding, blanks and line breaks anywhere.
  const bool sound = text.size() % 4 == 0 && padding <= 2 &&
                     text.ends_with(std::string_view("==").substr(2 - padding)) &&
                     text.find_first_of(" \t\r\n-") == std::string_view::npos;
  if (!sound || EVP_DecodeBlock(data.data(), reinterpret_cast<const uint8_t*>(text.data()),
                                static_cast<int>(text.size())) < 0) {
    ERR_clear_error();
    throw DataError("no Base64 text");
  }
  // The decoder counts padding as zero bytes: "TQ==" fills 3 bytes, of which 1 is kept.
  data.resize(data.size() - padding);
  return data;
}

std::string toHex(const Bytes& data) {
  std::string text;
  text.reserve(data.size() * 2);
  for (const uint8_t byte : data) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

Bytes deflate(const Bytes& data) {
  // The bound covers the worst case, so compress2 can't run out of room; it then sets length to
  // the bytes used.
  uLongf length = compressBound(data.size());
  Bytes packed(length);
  if (compress2(packed.data(), &length, data.data(), data.size(), Z_BEST_COMPRESSION) != Z_OK)
    throw std::bad_alloc();
  packed.resize(length);
  return packed;
}

Bytes inflate(const Bytes& packed, size_t atMost) {
  z_stream stream{};
  if (inflateInit(&stream) != Z_OK) throw std::bad_alloc();
  // Made only after inflateInit has succeeded; it releases the stream's memory on every way out,
  // the exceptions included.
  const Owned<z_stream, inflateEnd> end(&stream);
  stream.next_in = const_cast<Bytef*>(packed.data());
  stream.avail_in = static_cast<uInt>(packed.size());
  // One byte more than allowed, to notice a stream that holds too much.
  Bytes data(std::min(atMost, packed.size() * 4) + 1);
  while (true) {
    // Set anew in each round, because resizing may move the buffer.
    stream.next_out = data.data() + stream.total_out;
    stream.avail_out = static_cast<uInt>(data.size() - stream.total_out);
    const int result = ::inflate(&stream, Z_NO_FLUSH);
    if (stream.total_out > atMost) throw DataError("a zlib stream that holds too much");
    if (result == Z_STREAM_END) break;
    // Room left over without the end of the stream means that the input ran out. Only a full
    // buffer leads to another round.
    if (result != Z_OK || stream.avail_out != 0) throw DataError("a broken zlib stream");
    // With a limit of 100 and 10 packed bytes, the buffer grows from 41 to 83 to 101; filling that
    // last byte exceeds the limit and throws above, so the loop ends.
    data.resize(std::min(atMost, data.size() * 2) + 1);
  }
  data.resize(stream.total_out);
  return data;
}

}  // namespace runtime
