#pragma once

#include "engine/resources/archive/Arfs.h"

namespace yolkmote {

/// A tree of files in several archives: one for each of some directories, one for all others. It
/// doesn't check what it keeps.
class ArfsGroup {
 public:
  /// The archives lie below `baseDirName` in the cache folder. Paths that end in one of
  /// `exceptSuffix` are not for this group.
  explicit ArfsGroup(const std::string& baseDirName, std::vector<std::string> dirNames = {},
                     std::vector<std::string> exceptSuffix = {});

  /// An archive that can't be opened is made anew; one that fails for good makes the group
  /// unavailable.
  void openAsync(Later<void()> callback = {});
  void open();
  bool isAvailable() const { return available_; }
  bool canHandle(const std::string& path) const;

  // As in the archives.
  void create(const std::string& path, Ptr<const Bytes> content, Later<void(bool)> callback = {});
  void load(const std::string& path, Later<void(Ptr<const Bytes>)> callback);
  void unlink(const std::string& path, Later<void(bool)> callback = {});
  bool exists(const std::string& path) const;
  std::vector<std::string> list() const;

  /// Makes archives anew that still work on something or were never ready; true when there was
  /// none.
  void checkStatus(Later<void(bool)> callback);
  void close(Later<void()> callback = {});
  /// Leaves all archives closed and their files deleted.
  void clearCache(Later<void()> callback = {});

  const runtime::Life& life() const { return life_; }

 private:
  struct Archive {
    std::string dirName;  ///< with a "/" at its end; empty for the last one, which takes the rest
    std::unique_ptr<Arfs> arfs;
  };
  using Task = std::function<void(Arfs&, Later<void()> done)>;

  /// The archive of a path; the path becomes the one inside.
  Arfs& getArfs(std::string& path) const;
  /// Calls back in a later frame, when the task is done for each of them.
  void forEach(const std::vector<Arfs*>& archives, const Task& task, Later<void()> callback);
  std::vector<Arfs*> all() const;
  void openWithRetry(Arfs& arfs, int32_t retryCount, const Later<void()>& done);
  void recreate(Arfs& arfs, const Later<void()>& done);

  std::vector<Archive> archives_;  ///< those of the longest directory names first
  std::vector<std::string> exceptSuffix_;
  bool available_ = true;
  runtime::Life life_;
};

}  // namespace yolkmote
