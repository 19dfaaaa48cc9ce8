/*
 * Puts the plain and the secret store through the same tests, then looks at what is special to
 * each. The tests mostly check a store by opening another of the same name, which sees what was
 * flushed and not what the first one holds in memory. The storage folder and the keyring are
 * shared by the whole process, so the fixture points the folder to a temporary one and takes both
 * back afterwards. The keyring tests use a fake that can fall silent, and then the desktop's own
 * library on a file.
 */
#include "platform/runtime/ObjectStore.h"

#include <gmock/gmock.h>
#include <sanitizer/lsan_interface.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>

#include "platform/runtime/ClassInfo.h"
#include "platform/runtime/Keyring.h"
#include "platform/runtime/SecretStore.h"
#include "support/Kill.h"
#include "support/TestFolder.h"

namespace runtime {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Setting : public StoredRecord {
 public:
  static const ClassInfo& classInfo() {
    static const ClassInfo info = Describe<Setting>("Setting", Object().classOf());
    return info;
  }
  const ClassInfo& classOf() const override { return classInfo(); }
  void writeExternal(ByteWriter& output) const override { output.text(locale); }
  void readExternal(ByteReader& input) override {
    locale = input.text();
    if (locale == "??") throw DataError("broken data");
  }

  std::string locale;
};

Value setting(std::string locale) {
  auto record = std::make_shared<Setting>();
  record->locale = std::move(locale);
  return record;
}

class StoreTest : public testing::Test {
 protected:
  StoreTest() {
    classes::add(Setting::classInfo());
    folders().storage = storage;
  }
  ~StoreTest() override {
    folders().storage = {};
    // Done here so that a test which installs a keyring leaves none behind, even if it stops at a
    // failed assertion.
    installKeyring(nullptr);
  }

  TestFolder storage;
};

// Each TYPED_TEST below runs once for each type in Stores, with that type as TypeParam.
template <class Store>
class AnyStoreTest : public StoreTest {};
using Stores = testing::Types<ObjectStore, SecretStore>;
TYPED_TEST_SUITE(AnyStoreTest, Stores);

TYPED_TEST(AnyStoreTest, KeepsValuesThatWereFlushed) {
  TypeParam store("settings");
  EXPECT_THAT(store.keys(), ElementsAre());
  const Value bytes(Bytes{0, 255});
  store.set("text", "卵");
  store.set("int", -7);
  store.set("number", 0.5);
  store.set("bytes", bytes);
  store.set("record", setting("ja"));
  // Neither this nor the flush fails, since only readExternal() refuses the text.
  store.set("broken", setting("??"));
  store.set("gone", 1);
  store.flush();
  // Setting null removes the key: it is missing from keys() afterwards, and get() gives null.
  store.set("gone", nullptr);
  store.flush();
  store.set("text", "not flushed");
  // A list is refused at once by set(), not later by flush().
  EXPECT_THROW(store.set("list", Value::List{}), ValueError);

  TypeParam again("settings");
  EXPECT_THAT(again.keys(), ElementsAre("broken", "bytes", "int", "number", "record", "text"));
  EXPECT_EQ(again.get("text"), "卵");
  EXPECT_TRUE(again.get("int").isInt());
  EXPECT_EQ(again.get("number"), 0.5);
  EXPECT_EQ(again.get("bytes"), bytes);
  EXPECT_EQ(again.get("record").template as<Setting>()->locale, "ja");
  // Opening the store and listing its keys worked all the same, so one unreadable record doesn't
  // cost the others.
  EXPECT_THROW(again.get("broken"), DataError);
  EXPECT_TRUE(again.get("gone").isNull());
  again.set("int", 8);
  again.flush();
  EXPECT_EQ(TypeParam("settings").get("record").template as<Setting>()->locale, "ja")
      << "a record that nobody read is kept as it was";
  again.erase();
  EXPECT_THAT(TypeParam("settings").keys(), ElementsAre());
  EXPECT_THAT(TypeParam("other").keys(), ElementsAre());
}

TYPED_TEST(AnyStoreTest, AFailedFlushChangesNothing) {
  TypeParam store("settings");
  store.set("locale", setting("ja"));
  store.flush();
  // set() takes the long text; the error comes only when flush() writes it. The file must then
  // still hold the earlier flush.
  store.set("locale", setting(std::string(70'000, 'x')));
  EXPECT_THROW(store.flush(), DataError);
  EXPECT_EQ(TypeParam("settings").get("locale").template as<Setting>()->locale, "ja");
}

TYPED_TEST(AnyStoreTest, IsPutAsideOnRequest) {
  TypeParam store("settings");
  store.set("broken", setting("??"));
  store.flush();
  store.putAside();
  // The second call finds nothing to move and must leave the copy from the first one alone.
  store.putAside();
  EXPECT_THAT(TypeParam("settings").keys(), ElementsAre());
  EXPECT_THAT(TypeParam("settings.damaged").keys(), ElementsAre("broken"));
}

TYPED_TEST(AnyStoreTest, PutsADamagedFileAsideAndTellsSo) {
  TypeParam store("settings");
  store.set("text", "kept");
  store.flush();
  const Folder place = this->storage.folder("stores");
  const std::string file = std::is_same_v<TypeParam, SecretStore> ? "settings.secret" : "settings";
  const Bytes sound = *place.read(file);
  // Goes through the file in steps of 5 and takes turns: at 5 it is cut to 5 bytes, at 10 the
  // lowest bit of byte 10 is flipped. Both kinds of damage must be noticed wherever they are.
  for (size_t i = 0; i < sound.size(); i += 5) {
    Bytes damaged = sound;
    if (i % 2) {
      damaged.resize(i);
    } else {
      damaged[i] ^= 1;
    }
    place.write(file, damaged);
    // This first opening throws and moves the file away, so the next one below finds none and
    // starts empty.
    EXPECT_THROW(TypeParam("settings"), FileError);
    // Holds exactly this round's bytes, so a newer damaged file replaces the one put aside before.
    EXPECT_EQ(place.read(file + ".damaged"), damaged);
    EXPECT_THAT(TypeParam("settings").keys(), ElementsAre());
  }
  place.write(file, sound);
  EXPECT_EQ(TypeParam("settings").get("text"), "kept");
}

TEST_F(StoreTest, SurvivesAKillAtAnyMoment) {
  for (int round = 0; round < 20; ++round) {
    // The delay grows from 3,000 to 29,049 microseconds over the 20 rounds, so the kill falls at
    // different points of the writing.
    killWhileWriting(std::chrono::microseconds(3'000 + 1'371 * round), [](int32_t i) {
      ObjectStore store("settings");
      store.set("a", i);
      // The length goes from 0 to 54,000 and back, so successive files differ much in size.
      store.set("b", std::string(i % 7 * 9'000, 'x'));
      store.set("c", i);
      store.flush();
    });
    const ObjectStore store("settings");
    EXPECT_THAT(store.keys(), ElementsAre("a", "b", "c"));
    // Both were set to the same i before one flush; a difference would mean that parts of two
    // flushes were mixed.
    EXPECT_EQ(store.get("a"), store.get("c"));
  }
}

TEST_F(StoreTest, SecretsAreUnreadableInTheirFile) {
  SecretStore store("token");
  store.set("secret", "open sesame");
  store.flush();
  // Looks at all files in the folder, so a copy left beside the store's own file would be found
  // too.
  for (const std::string& file : storage.listAll()) {
    const Bytes content = *storage.read(file);
    EXPECT_THAT(std::string(content.begin(), content.end()), Not(HasSubstr("sesame")));
    struct stat status;
    ASSERT_EQ(stat(storage.resolve(file).c_str(), &status), 0);
    // Only the owner may read and write.
    EXPECT_EQ(status.st_mode & 0777, 0600u) << file;
  }
}

// Keeps secrets in a map. While answers is false, find() gives nothing and lacks() gives false, so
// a silent keyring can be told from one that knows it has no such entry.
class FakeKeyring : public Keyring {
 public:
  std::optional<std::string> find(const std::string& name) override {
    if (!answers || !secrets.count(name)) return {};
    return secrets[name];
  }
  bool lacks(const std::string& name) override { return answers && !secrets.count(name); }
  bool keep(const std::string& name, const std::string& secret) override {
    if (answers) secrets[name] = secret;
    return answers;
  }

  bool answers = true;
  std::map<std::string, std::string> secrets;
};

TEST_F(StoreTest, SecretsLieInTheKeyringWhileItAnswers) {
  const auto ring = std::make_shared<FakeKeyring>();
  installKeyring(ring);
  const auto keep = [](int32_t value) {
    SecretStore store("token");
    store.set("n", value);
    store.flush();
  };
  keep(1);
  // The value itself is in the keyring; this file only remains as a sign that there is one.
  EXPECT_THAT(storage.listAll(), ElementsAre("stores/token.keyring"));
  EXPECT_EQ(SecretStore("token").get("n"), 1);
  {
    SecretStore open("token");
    ring->answers = false;
    // The keyring is silent, but the file tells that a value exists, so opening must fail and not
    // pretend to be a new store.
    EXPECT_THROW(SecretStore("token"), FileError) << "it isn't empty";
    // This store was opened while the keyring answered. Its flush can't reach the keyring now, yet
    // the 2 must be readable right after.
    open.set("n", 2);
    open.flush();
  }
  EXPECT_EQ(SecretStore("token").get("n"), 2);
  ring->answers = true;
  EXPECT_EQ(SecretStore("token").get("n"), 2) << "the keyring's value is the older one";
  keep(3);
  EXPECT_EQ(SecretStore("token").get("n"), 3);

  ring->secrets.clear();
  // The keyring answers and has no entry although the file says so. The loss is told once; the
  // next opening starts empty.
  EXPECT_THROW(SecretStore("token"), StoreLostError);
  EXPECT_THAT(SecretStore("token").keys(), ElementsAre());
  keep(4);

  ring->secrets["token"] = "damage";
  EXPECT_THROW(SecretStore("token"), FileError);
  // A damaged value is put aside inside the keyring, under a name of its own, as a damaged file is
  // in the folder.
  EXPECT_EQ(ring->secrets["token.damaged"], "damage");
  EXPECT_THAT(SecretStore("token").keys(), ElementsAre());
}

TEST_F(StoreTest, TheDesktopsKeyringKeepsTexts) {
  // libsecret's own file stands in for the user's keyring.
  setenv("SECRET_BACKEND", "file", 1);
  setenv("SECRET_FILE_TEST_PATH", storage.resolve("keyring").c_str(), 1);
  setenv("SECRET_FILE_TEST_PASSWORD", "test", 1);
  // Turns leak reports off until the end of this test.
  const __lsan::ScopedDisabler leaksInThatFile;
  DesktopKeyring ring("test"), other("other");
  EXPECT_EQ(ring.find("token"), std::nullopt);
  EXPECT_TRUE(ring.lacks("token"));
  EXPECT_TRUE(ring.keep("token", "one"));
  EXPECT_FALSE(ring.lacks("token"));
  // Keeping a name again replaces its secret, and the ring made with another name sees neither.
  EXPECT_TRUE(ring.keep("token", "two"));
  EXPECT_EQ(ring.find("token"), "two");
  EXPECT_EQ(other.find("token"), std::nullopt);
}

}  // namespace
}  // namespace runtime
