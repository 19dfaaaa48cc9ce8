#pragma once

#include <linux/capability.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <filesystem>

/// While it lives, this thread can write, make and delete nothing in the folders that lie in this
/// one, as on a disk that was mounted read-only.
class ReadOnlyFolder {
 public:
  explicit ReadOnlyFolder(const std::string& path) : path_(path) {
    permit(std::filesystem::perms::owner_read | std::filesystem::perms::owner_exec);
    setOverride(false);
  }
  ReadOnlyFolder(const ReadOnlyFolder&) = delete;
  ReadOnlyFolder& operator=(const ReadOnlyFolder&) = delete;
  ~ReadOnlyFolder() {
    setOverride(true);
    permit(std::filesystem::perms::owner_all);
  }

 private:
  void permit(std::filesystem::perms permissions) const {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(path_))
      std::filesystem::permissions(entry.path(), permissions);
  }

  /// Whether root may write where nobody may.
  static void setOverride(bool on) {
    constexpr uint32_t OVERRIDE = 1U << CAP_DAC_OVERRIDE;
    __user_cap_header_struct head = {_LINUX_CAPABILITY_VERSION_3, 0};
    __user_cap_data_struct rights[2];
    syscall(SYS_capget, &head, rights);
    rights[0].effective = on ? rights[0].effective | (rights[0].permitted & OVERRIDE)
                             : rights[0].effective & ~OVERRIDE;
    syscall(SYS_capset, &head, rights);
  }

  const std::string path_;
};
