/*
 * Spreads files over several archives by the beginning of their path and runs work that concerns
 * many archives. A request finds its archive through getArfs(), which also shortens the path, and
 * goes on to that archive alone. Opening, closing and recreating go through forEach(), which makes
 * each archive a task of one queue. An archive that can't be opened after all retries clears
 * available_, and canHandle() then refuses every path. The requests don't ask canHandle()
 * themselves, so that is up to the caller.
 */
#include "engine/resources/archive/ArfsGroup.h"

#include "util/Logger.h"
#include "vorel/core/TaskQueue.h"

namespace yolkmote {

using runtime::always;
using runtime::guard;

namespace {
constexpr int32_t MAX_RETRIES = 3;
}

ArfsGroup::ArfsGroup(const std::string& baseDirName, std::vector<std::string> dirNames,
                     std::vector<std::string> exceptSuffix)
    : exceptSuffix_(std::move(exceptSuffix)) {
  // The slash keeps a directory from matching its neighbours: "img" would also be the beginning of
  // "imgs/a.png", "img/" isn't.
  for (std::string& name : dirNames) {
    if (!name.ends_with("/")) name += "/";
  }
  // getArfs() takes the first match, so "img/ui/" has to stand before "img/". The file of
  // "img/ui/" is then called "img_ui_.arfs".
  std::ranges::stable_sort(dirNames, std::greater(), &std::string::size);
  for (const std::string& name : dirNames) {
    std::string file = name;
    std::ranges::replace(file, '/', '_');
    archives_.push_back({name, std::make_unique<Arfs>(baseDirName + "/" + file + ".arfs", name)});
  }
  // Every path starts with the empty name, so this archive has to be the last; it also makes sure
  // that getArfs() finds one.
  archives_.push_back({"", std::make_unique<Arfs>(baseDirName + "/others.arfs", "others")});
}

// ---- all archives --------------------------------------------------------------------------

std::vector<Arfs*> ArfsGroup::all() const {
  std::vector<Arfs*> result;
  for (const Archive& archive : archives_) result.push_back(archive.arfs.get());
  return result;
}

void ArfsGroup::forEach(const std::vector<Arfs*>& archives, const Task& task,
                        Later<void()> callback) {
  const auto queue = std::make_shared<vorel::TaskQueue>();
  for (Arfs* arfs : archives) {
    // The task is copied into the closure, because the one passed in may be a temporary that is
    // gone when the queue gets to it. Each task has to call its `done` even after a failure, or
    // the callback waits forever.
    queue->addTask(guard(this, [=] { task(*arfs, always([queue] { queue->taskDone(); })); }));
  }
  // The callback holds the queue until it has told of its end.
  queue->startTask(guard(this, [queue, callback](double progress) {
    if (progress >= 1) callback();
  }));
}

void ArfsGroup::openAsync(Later<void()> callback) {
  forEach(
      all(), [this](Arfs& arfs, const Later<void()>& done) { openWithRetry(arfs, 0, done); },
      std::move(callback));
}

// Tries up to four times: the first attempt has retryCount 0, the last one 3. Every failure
// deletes the file, so the next attempt begins with an empty archive. After the last one `done` is
// still called, for the other archives to get their turn.
void ArfsGroup::openWithRetry(Arfs& arfs, int32_t retryCount, const Later<void()>& done) {
  arfs.openAsync(guard(this, [=, this, &arfs](bool isReady) {
    if (isReady) return done();
    arfs.close();
    arfs.dispose();
    if (retryCount == MAX_RETRIES) {
      Logger::debug("[ERROR] [Arfs] retrying openAsync failed.");
      available_ = false;
      return done();
    }
    Logger::debug("[WARN] [Arfs] retrying openAsync: {}", retryCount + 1);
    openWithRetry(arfs, retryCount + 1, done);
  }));
}

// Has no retries: an exception from one archive leaves those after it unopened and available_ as
// it was.
void ArfsGroup::open() {
  for (Arfs* arfs : all()) arfs->open();
}

void ArfsGroup::checkStatus(Later<void(bool)> callback) {
  std::vector<Arfs*> hanging;
  for (Arfs* arfs : all()) {
    // An archive with requests still waiting counts as hanging too, so this should be called when
    // none are expected.
    if (!arfs->isBusyState() && arfs->wasOpenProcessCompleted()) continue;
    Logger::warn("[Arfs:" + arfs->baseDirName() + "] is probably hanging, then recreated.");
    hanging.push_back(arfs);
  }
  // With nothing to do the answer comes inside this call; otherwise it comes after the archives
  // were made anew.
  if (hanging.empty()) return callback(true);
  forEach(
      hanging, [this](Arfs& arfs, const Later<void()>& done) { recreate(arfs, done); },
      always([callback] { callback(false); }));
}

// The files of this archive are lost, and its waiting requests end as failed. Whether the opening
// succeeds isn't passed on.
void ArfsGroup::recreate(Arfs& arfs, const Later<void()>& done) {
  arfs.close();
  arfs.dispose();
  arfs.openAsync(always([done] { done(); }));
}

void ArfsGroup::close(Later<void()> callback) {
  forEach(
      all(), [](Arfs& arfs, const Later<void()>& done) { arfs.close(done); }, std::move(callback));
}

void ArfsGroup::clearCache(Later<void()> callback) {
  // Files are deleted only when all archives are closed. The group has to be opened again before
  // its next request.
  close(guard(this, [=, this] {
    for (Arfs* arfs : all()) arfs->dispose();
    callback();
  }));
}

// ---- files ---------------------------------------------------------------------------------

bool ArfsGroup::canHandle(const std::string& path) const {
  const auto endsPath = [&](const std::string& suffix) { return path.ends_with(suffix); };
  return available_ && !path.empty() && path.find("://") == std::string::npos &&
         std::ranges::none_of(exceptSuffix_, endsPath);
}

// Changes the path in place, which is why the callers pass a copy. With an archive for "img/",
// "img/a.png" becomes "a.png", while "snd/b.mp3" goes whole to the last archive.
Arfs& ArfsGroup::getArfs(std::string& path) const {
  const auto archive = std::ranges::find_if(
      archives_, [&](const Archive& candidate) { return path.starts_with(candidate.dirName); });
  path.erase(0, archive->dirName.size());
  return *archive->arfs;
}

void ArfsGroup::create(const std::string& path, Ptr<const Bytes> content,
                       Later<void(bool)> callback) {
  std::string inner = path;
  getArfs(inner).create(inner, std::move(content), std::move(callback));
}

void ArfsGroup::load(const std::string& path, Later<void(Ptr<const Bytes>)> callback) {
  if (path.empty()) {
    Logger::warn("[ArfsGroup] load. path was null");
    return callback(nullptr);
  }
  std::string inner = path;
  getArfs(inner).load(inner, std::move(callback));
}

void ArfsGroup::unlink(const std::string& path, Later<void(bool)> callback) {
  std::string inner = path;
  getArfs(inner).unlink(inner, std::move(callback));
}

bool ArfsGroup::exists(const std::string& path) const {
  std::string inner = path;
  return getArfs(inner).exists(inner);
}

std::vector<std::string> ArfsGroup::list() const {
  std::vector<std::string> names;
  for (const Archive& archive : archives_) {
    // Archives know a file by the last 64 bytes of its inner path, so for longer ones the joined
    // name differs from the path given to create().
    for (const std::string& name : archive.arfs->list()) names.push_back(archive.dirName + name);
  }
  return names;
}

}  // namespace yolkmote
