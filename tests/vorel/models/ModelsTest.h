/*
 * Gives the model tests a stage whose services are fakes: loads answered from maps, tweens that
 * last until they are told to end, sounds and log messages kept in lists. A test class derives
 * from ModelsTest, puts in files or skeletons, binds further services where it needs them and then
 * drives its objects by frames. Requests and tweens are noted as text in their order, so that
 * tests compare plain strings.
 */
#pragma once

#include <gmock/gmock.h>

#include "packer/SkeletonWriter.h"
#include "platform/runtime/Json.h"
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"
#include "vorel/display/SpineUtil.h"

/// Files and textures that a test puts in. What is asked for arrives with deliver(), unless the
/// test wants it at once.
class FakeResources : public vorel::ResourceService {
 public:
  template <class T>
  using Answer = runtime::Later<void(T)>;
  using Texture = runtime::Ptr<quorral::Texture>;

  std::map<std::string, runtime::Bytes> files;
  std::map<std::string, Texture> textures;
  std::vector<std::string> asked;
  // False keeps the answers waiting for deliver(); true runs the callback inside the load call,
  // before that returns.
  bool atOnce = false;

  void deliver() {
    while (!waiting_.empty()) {
      // Taken off the queue before it runs, because an answer may ask for more. The loop then
      // delivers those requests too.
      const auto answer = std::move(waiting_.front());
      waiting_.pop_front();
      answer();
    }
  }

  void loadByteArray(const std::string& path,
                     Answer<runtime::Ptr<const runtime::Bytes>> callback) override {
    const auto file = files.find(path);
    // The callback for a missing file never comes, not even with deliver(), so the load stays
    // open.
    if (file == files.end()) return miss(path);
    answer(path,
           [=, bytes = std::make_shared<const runtime::Bytes>(file->second)] { callback(bytes); });
  }
  void discard(const std::string& path) override { asked.push_back(path + " (anew)"); }
  void loadTexture(const std::string& name, Answer<Texture> callback, int32_t) override {
    // Looked up on delivery, not on asking: a texture added in between is still found, and an
    // unknown name gives a null texture.
    answer(name, [=, this] { callback(textures[name]); });
  }
  void loadTextureRsrc(const std::string& file, Answer<Texture> callback, int32_t) override {
    answer(file, [=, this] { callback(textures[file]); });
  }
  void loadParticle(const std::string& path,
                    runtime::Later<void(std::string, Texture)> callback) override {
    // An unknown path gives an empty text instead of no answer. The text is copied now and the
    // texture is looked up on delivery, both under the same path.
    const runtime::Bytes& file = files[path];
    answer(path, [=, this, text = std::string(file.begin(), file.end())] {
      callback(text, textures[path]);
    });
  }
  void download(const std::string& path, Answer<std::string> callback) override {
    // Hands back the path it was given, without a look at the files.
    answer(path, [=] { callback(path); });
  }

 private:
  void miss(const std::string& path) { asked.push_back(path + " (missing)"); }
  void answer(const std::string& path, std::function<void()> call) {
    // Noted before the answer, so the list shows the order of asking even when callbacks ask for
    // more.
    asked.push_back(path);
    if (atOnce) return call();
    waiting_.push_back(std::move(call));
  }

  std::deque<std::function<void()>> waiting_;
};

/// Keeps what the framework tells: errors, sounds.
class FakeReports : public vorel::SoundService, public vorel::LogService {
 public:
  std::vector<std::string> sounds, errors, warnings;

  void playEffect(const std::string& name) override { sounds.push_back(name); }
  void error(const std::string& message) override { errors.push_back(message); }
  void warn(const std::string& message) override { warnings.push_back(message); }
  void debug(const std::string&) override {}
};

/// Tells which tweens were started; they last until end().
class FakeTweens : public vorel::TweenService {
 public:
  using Target = runtime::Ptr<quorral::DisplayObject>;

  std::set<std::string> known;  ///< the names that every layout node has
  std::vector<std::string> started;

  void end() {
    // The list is emptied before the callbacks run, so a callback may start a new tween, which
    // then lasts until the next end().
    for (const auto& [target, callback] : std::exchange(running_, {})) callback(target);
  }

  /// What runs on the object jumps to its end first.
  bool startItself(const Target& object, const std::string& twname, bool,
                   Callback onComplete) override {
    // Ends the tweens of all objects, and does so before the name is looked up: a start that
    // returns false has still ended what ran.
    end();
    return startItselfWithoutFinish(object, twname, false, std::move(onComplete));
  }
  bool startItselfWithoutFinish(const Target& object, const std::string& twname, bool,
                                Callback onComplete) override {
    // The callback of an unknown name is dropped without a call.
    if (!known.contains(twname)) return false;
    started.push_back(object->name() + " " + twname);
    running_.emplace_back(object, std::move(onComplete));
    return true;
  }
  void startTween(const Target& target, const std::string& templateName,
                  const runtime::Value& variables, Callback) override {
    // The callback is not kept, so a tween started this way never tells of its end.
    started.push_back(target->name() + " " + templateName + " " + variables.print());
  }
  void shake(const Target& target, int32_t repeatCount, double dx, double dy,
             double seconds) override {
    started.push_back(target->name() + " shake " +
                      runtime::Value(runtime::Value::List{repeatCount, dx, dy, seconds}).print());
  }
  void finishTween(const Target&) override {}
  double getTweenTime(const Target&, const std::string& twname, bool) override {
    // One length for every known name; the button test expects this 0.4 as its releaseTweenTime.
    return known.contains(twname) ? 0.4 : 0;
  }
  bool hasNamedTween(const runtime::Value& tweenData, const std::string& twname) override {
    return tweenData["twname"].toText() == twname;
  }

 private:
  std::vector<std::pair<Target, Callback>> running_;
};

/// A test of models on a stage, with skeletons that it describes itself.
class ModelsTest : public DisplayTest {
 protected:
  explicit ModelsTest(int32_t width = 320, int32_t height = 240) : DisplayTest(width, height) {
    // A derived class that needs more services binds again in its own constructor.
    bind({});
  }
  ~ModelsTest() override {
    // The cache and the current queue do not belong to the fixture. Without this the next test
    // could meet a skeleton of the same name from this one.
    vorel::SpineUtil::clearCache();
    vorel::VorelGlobal::setCurrentQueue(nullptr);
  }

  void bind(vorel::VorelGlobal::Services services) {
    // These three are set whatever the caller passes. The others are taken as given, so a later
    // call has to name again those that are still needed.
    services.resources = &resources;
    services.soundManager = &reports;
    services.logger = &reports;
    engine.bind(services);
  }

  /// Every drawing of the skeleton is a square of 20 in one colour.
  void addSkeleton(const std::string& name, const std::string& description,
                   uint32_t color = 0xFFFF0000) {
    const auto value = runtime::parseJson(description);
    std::string atlas = "\n" + name + ".png\nsize: 32,32\nfilter: Linear,Linear\n";
    // All drawings share one spot, from 4 to 24 on a sheet of 32. The size of 20 has to agree with
    // the one given to writeSkeleton() below.
    for (const std::string& drawing : skeleton::drawingsOf(value)) {
      atlas += drawing + "\n  rotate: false\n  xy: 4, 4\n  size: 20, 20\n";
    }
    const std::string folder = vorel::VorelGlobal::makePathFromName(name, ".");
    // The path was made with "." as its ending, so only the bare extension is added.
    resources.files[folder + "atlas"] = runtime::Bytes(atlas.begin(), atlas.end());
    resources.files[folder + "skel"] = skeleton::writeSkeleton(value, [](const std::string&) {
      return skeleton::Size{20, 20};
    });
    const auto bitmap = std::make_shared<runtime::Bitmap>(32, 32);
    // The whole sheet is filled, not just the square, so that linear filtering at its edges mixes
    // in no other colour.
    bitmap->fill({0, 0, 32, 32}, color);
    resources.textures[name] = quorral::Texture::fromBitmap(bitmap);
  }

  FakeEngine engine;
  FakeResources resources;
  FakeReports reports;
};
