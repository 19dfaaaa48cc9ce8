#include "Packer.h"

#include <openssl/evp.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <map>
#include <mutex>
#include <thread>

#include "Files.h"
#include "Recipes.h"

namespace packer {

using runtime::Bytes;
namespace fs = std::filesystem;

namespace {

/// Beside the package and not in it: file of the package to the fingerprint of what it came from.
using Manifest = std::map<std::string, std::string>;

fs::path manifestPath(const fs::path& package) {
  return package.string() + ".manifest";
}

Manifest readManifest(const fs::path& package) {
  Manifest manifest;
  std::ifstream file(manifestPath(package));
  for (std::string print, name; file >> print && std::getline(file >> std::ws, name);) {
    manifest[name] = print;
  }
  return manifest;
}

void writeManifest(const fs::path& package, const Manifest& manifest) {
  std::string text;
  for (const auto& [name, print] : manifest) text += print + " " + name + "\n";
  writeFile(manifestPath(package), toBytes(text));
}

struct Job {
  Source source;
  const Recipe* recipe;
  std::string shown;  ///< the source as messages name it

  std::vector<std::string> outputs() const {
    std::vector<std::string> names;
    for (const std::string& ending : recipe->made) names.push_back(source.place + ending);
    return names;
  }
};

class Fingerprint {
 public:
  Fingerprint() : context_(EVP_MD_CTX_new(), EVP_MD_CTX_free) {
    EVP_DigestInit_ex(context_.get(), EVP_sha256(), nullptr);
  }
  void add(const void* data, size_t size) {
    EVP_DigestUpdate(context_.get(), &size, sizeof size);
    EVP_DigestUpdate(context_.get(), data, size);
  }
  void add(std::string_view text) { add(text.data(), text.size()); }
  std::string print() {
    unsigned char digest[EVP_MAX_MD_SIZE];
    EVP_DigestFinal_ex(context_.get(), digest, nullptr);
    std::string text;
    for (int i = 0; i < 16; i++) {
      text += "0123456789abcdef"[digest[i] >> 4];
      text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
  }

 private:
  std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> context_;
};

std::string fingerprint(const Job& job) {
  Fingerprint print;
  print.add(std::string(job.recipe->ending) + std::to_string(job.recipe->version));
  const auto files = fs::is_directory(job.source.path) ? filesBelow(job.source.path)
                                                       : std::vector<fs::path>{job.source.path};
  for (const fs::path& file : files) {
    const Bytes bytes = readFile(file);
    print.add(file.lexically_relative(job.source.path).string());
    print.add(bytes.data(), bytes.size());
  }
  return print.print();
}

class Packing {
 public:
  Packing(const fs::path& content, const fs::path& package)
      : content_(content), package_(package), before_(readManifest(package)) {}

  Report run() {
    collect(content_);
    findClashes();
    workOnAllCores();
    removeLeftovers();
    writeManifest(package_, now_);
    std::sort(report_.faults.begin(), report_.faults.end());
    return std::move(report_);
  }

 private:
  void collect(const fs::path& folder) {
    std::vector<fs::directory_entry> entries(fs::directory_iterator(folder), {});
    std::sort(entries.begin(), entries.end());
    for (const auto& entry : entries) {
      const std::string name = entry.path().filename().string();
      if (name.starts_with(".")) continue;
      const std::string shown = entry.path().lexically_relative(content_).generic_string();
      if (const Recipe* recipe = recipeFor(name, entry.is_directory())) {
        // The "/" of a folder's ending is not part of its name.
        const size_t ending = recipe->ending.size() - (entry.is_directory() ? 1 : 0);
        jobs_.push_back({{entry.path(), shown.substr(0, shown.size() - ending)}, recipe, shown});
      } else if (entry.is_directory()) {
        collect(entry.path());
      } else {
        report_.faults.push_back(shown + ": nothing is made of files with this ending");
      }
    }
  }

  void findClashes() {
    std::map<std::string, std::string> makers;
    for (const Job& job : jobs_) {
      for (const std::string& output : job.outputs()) {
        const auto [maker, first] = makers.emplace(output, job.shown);
        if (first) continue;
        report_.faults.push_back(job.shown + ": " + maker->second + " makes " + output + " too");
      }
    }
  }

  void workOnAllCores() {
    std::atomic<size_t> next = 0;
    const auto work = [&] {
      for (size_t i = next++; i < jobs_.size(); i = next++) make(jobs_[i]);
    };
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++) {
      workers.emplace_back(work);
    }
  }

  void make(const Job& job) {
    try {
      const std::string print = fingerprint(job);
      if (!upToDate(job, print)) write(job, job.recipe->make(job.source));
      const std::lock_guard lock(mutex_);
      for (const std::string& output : job.outputs()) now_[output] = print;
    } catch (const std::exception& error) {
      const std::lock_guard lock(mutex_);
      report_.faults.push_back(job.shown + ": " + error.what());
    }
  }

  bool upToDate(const Job& job, const std::string& print) const {
    const auto outputs = job.outputs();
    return std::all_of(outputs.begin(), outputs.end(), [&](const std::string& output) {
      const auto old = before_.find(output);
      return old != before_.end() && old->second == print && fs::exists(package_ / output);
    });
  }

  void write(const Job& job, const std::vector<Bytes>& made) {
    const auto outputs = job.outputs();
    for (size_t i = 0; i < outputs.size(); i++) writeFile(package_ / outputs[i], made.at(i));
    const std::lock_guard lock(mutex_);
    report_.made += static_cast<int32_t>(outputs.size());
  }

  /// Only what an earlier run made: other files in the package folder are none of ours.
  void removeLeftovers() {
    for (const auto& [output, print] : before_) {
      if (!now_.contains(output) && fs::remove(package_ / output)) report_.removed++;
    }
  }

  fs::path content_, package_;
  const Manifest before_;
  std::vector<Job> jobs_;

  std::mutex mutex_;  ///< guards what follows
  Manifest now_;
  Report report_;
};

}  // namespace

Report pack(const fs::path& content, const fs::path& package) {
  return Packing(content, package).run();
}

}  // namespace packer
