#include "platform/runtime/SecretStore.h"

#include "platform/runtime/Crypto.h"
#include "platform/runtime/Keyring.h"

namespace runtime {

namespace {

constexpr const char* KEY_FILE = "secret.key";
constexpr size_t BLOCK = 16, SEAL = 32;

/// Two keys in one: the first block enciphers, the rest seals.
struct Keys {
  explicit Keys(const Bytes& both)
      : cipher(both.begin(), both.begin() + BLOCK), seal(both.begin() + BLOCK, both.end()) {}

  Bytes cipher, seal;
};

std::string fileOf(const std::string& name) {
  return name + ".secret";
}
/// An empty file that tells that the keyring holds the store.
std::string markOf(const std::string& name) {
  return name + ".keyring";
}

/// A first vector, the enciphered text, and an HMAC of both.
Bytes encipher(const Bytes& plain, const Keys& keys) {
  Bytes sealed = randomBytes(BLOCK);
  const Bytes text = encryptAes(plain, keys.cipher, sealed);
  sealed.insert(sealed.end(), text.begin(), text.end());
  const Bytes seal = hmacSha256(keys.seal, sealed);
  sealed.insert(sealed.end(), seal.begin(), seal.end());
  return sealed;
}

Bytes decipher(const Bytes& sealed, const Keys& keys) {
  ByteReader in(sealed);
  in.expect(BLOCK + SEAL);
  const Bytes iv = in.bytes(BLOCK), text = in.bytes(in.remaining() - SEAL);
  const Bytes seal = hmacSha256(keys.seal, {sealed.begin(), sealed.end() - SEAL});
  if (seal != in.bytes(SEAL)) throw DataError("its seal doesn't match");
  return decryptAes(text, keys.cipher, iv);
}

}  // namespace

Bytes SecretStore::readKey() {
  const auto key = place().read(KEY_FILE);
  if (key && key->size() == BLOCK + SEAL) return *key;
  if (!key && place().exists(KEY_FILE))
    throw FileError("the key of the secret stores can't be read");
  const Bytes fresh = randomBytes(BLOCK + SEAL);
  place().writeDurably(KEY_FILE, fresh);
  return fresh;
}

SecretStore::SecretStore(std::string name) : ObjectStore(std::move(name), Unread()) {
  // A file is there only when the keyring didn't answer last time: it holds the newer values.
  const bool inFile = open(fileOf(this->name()), [this](const Bytes& content) {
    restore(decipher(content, Keys(readKey())));
  });
  if (inFile) return;
  const auto content = keyring() ? keyring()->find(this->name()) : std::nullopt;
  if (!content && place().exists(markOf(this->name()))) missInKeyring();
  if (!content || content->empty()) return;
  try {
    restore(fromBase64(*content));
  } catch (const DataError& error) {
    keyring()->keep(this->name() + DAMAGED, *content);
    keyring()->keep(this->name(), "");
    place().remove(markOf(this->name()));
    throw damaged(error);
  }
}

void SecretStore::missInKeyring() const {
  // To take it for a new store while the keyring is only locked would lose what it holds.
  if (!keyring() || !keyring()->lacks(name()))
    throw FileError("the keyring that holds the store " + name() + " doesn't answer");
  place().remove(markOf(name()));
  throw StoreLostError("the keyring has lost the store " + name());
}

void SecretStore::save(const Bytes& content, bool) {
  if (keyring() && keyring()->keep(name(), toBase64(content))) {
    if (!place().exists(markOf(name()))) place().writeDurably(markOf(name()), {});
    place().remove(fileOf(name()));
  } else {
    place().writeDurably(fileOf(name()), encipher(content, Keys(readKey())));
  }
}

}  // namespace runtime
