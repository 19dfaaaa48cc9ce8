/*
 * Brings a package folder up to date with a content folder. Sources become jobs, which run on
 * several threads and write their files only if the fingerprint of their basis differs from the
 * one in the manifest or a file is missing. Packing::run keeps the order: pictures, sounds, fonts
 * and layouts first, then the master data that lists them, then leftovers, manifest and checks.
 * When a remembered state matches, the run ends before any of this. A failing job adds a fault to
 * the report and doesn't stop the others.
 */
#include "Packer.h"

#include <link.h>
#include <sys/stat.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <sstream>
#include <thread>

#include "FileList.h"
#include "Files.h"
#include "LayoutCheck.h"
#include "MasterCheck.h"
#include "Recipes.h"
#include "ShortLayout.h"
#include "platform/quorral/core/Classes.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Faces.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Json.h"
#include "platform/tolvane/core/Classes.h"
#include "util/Program.h"
#include "vorel/core/VorelClasses.h"

namespace packer {

using runtime::Bytes;
using runtime::Folder;
namespace fs = std::filesystem;

namespace {

/// What is made of one source.
struct Job {
  std::string source;                ///< as messages name it
  std::vector<fs::path> inputs;      ///< files and folders; none when it must be made every time
  std::string recipe;                ///< another one makes other files of the same inputs
  std::vector<std::string> outputs;  ///< in the first language
  // Gives the contents in the order of the outputs. It is called from worker threads, so what it
  // shares with other jobs must bear being read at the same time.
  std::function<std::vector<Bytes>(const std::string& language)> make;
};

// Each content is hashed by itself before the hashes are joined, so bytes that move from one input
// to the next change the result. 32 hex digits keep 128 bits of the last hash.
std::string fingerprint(const std::string& recipe, const std::vector<Bytes>& contents) {
  std::string text = recipe;
  for (const Bytes& content : contents) text += " " + runtime::toHex(runtime::sha256(content));
  return runtime::toHex(runtime::sha256(toBytes(text))).substr(0, 32);
}

/// The names of all files that the job uses, and what they hold.
std::vector<Bytes> readInputs(const Job& job) {
  std::vector<Bytes> contents;
  for (const fs::path& input : job.inputs) {
    for (const fs::path& file : filesBelow(input)) {
      // With the names in it, renaming a file inside a folder changes the fingerprint too.
      contents.push_back(toBytes(file.lexically_relative(input).string()));
      contents.push_back(readFile(file));
    }
  }
  return contents;
}

/// Another text whenever a file of the content, a font or this program has changed.
std::string stateOf(const fs::path& content) {
  std::vector<fs::path> files = filesBelow(content);
  for (const auto& face : runtime::faces::packageFaces()) files.push_back(face.source);
  // Called for each loaded part of the program. The main program comes with an empty name, hence
  // /proc/self/exe; returning 0 asks for the next part.
  const auto addProgram = [](dl_phdr_info* part, size_t, void* files) {
    const bool isMain = !*part->dlpi_name;
    static_cast<std::vector<fs::path>*>(files)->push_back(isMain ? "/proc/self/exe"
                                                                 : part->dlpi_name);
    return 0;
  };
  dl_iterate_phdr(addProgram, &files);
  std::ostringstream text;
  for (const fs::path& file : files) {
    struct stat facts = {};  // stays so for the part of the program that the system itself provides
    // Size and modification time stand for the content, so a file that was merely touched counts
    // as changed.
    stat(file.c_str(), &facts);
    text << file.native() << " " << facts.st_size << " " << facts.st_mtim.tv_sec << " "
         << facts.st_mtim.tv_nsec << "\n";
  }
  return fingerprint(text.str(), {});
}

// One run over one content folder. before_ is what the manifest told at the start, now_ is what
// this run made or found up to date; what is in the first alone gets removed. run() moves the
// report out, so it is meant to be called once.
class Packing {
 public:
  // Manifest and states lie beside the package: "out/game" gets "out/game.manifest" and
  // "out/game.states". The path is made absolute first, as a plain "game" has an empty parent.
  Packing(const fs::path& content, const fs::path& package)
      : content_(content),
        package_(package.string()),
        manifestFolder_(fs::absolute(package).parent_path().string()),
        manifestName_(package.filename().string() + ".manifest"),
        statesName_(package.filename().string() + ".states") {
    for (const std::string& language : languagesOf(content))
      locales_.insert(yolkmote::Program::resourceLocaleFor(language));
  }

  Report run() {
    // Taken before the sources are read: a file that changes during the run gives another state
    // next time and isn't missed.
    const std::string state = stateOf(content_);
    readManifest();
    const std::string states = readStates();
    if (states.find(state) != states.npos && isWhole()) return {};
    // A run that finds faults or is cut short leaves none.
    manifestFolder_.remove(statesName_);
    collect(content_);
    addFonts();
    addLayouts();
    // Must come before the workers start, or two threads could write the same file.
    refuseClashes();
    // The workers have ended when this returns, so addMasterData can read now_ without the lock
    // and finds the finished files in it.
    workOnAllCores();
    // Stays empty when the master data can't be read, and the checks that need it are then left
    // out.
    std::optional<std::vector<MasterData>> master;
    try {
      master = readMasterData(content_);
      addMasterData(*master);
      workOnAllCores();
    } catch (const std::exception& error) {
      report_.faults.push_back(error.what());
    }
    removeLeftovers();
    // Written before the checks, so their complaints don't cause files to be made again in the
    // next run.
    writeManifest();
    if (master) check(*master);
    if (report_.faults.empty()) {
      // If nothing was written or removed, the package still fits the earlier states, and they are
      // kept after the new one. Otherwise the new state replaces them.
      const bool isSame = report_.made + report_.removed == 0;
      manifestFolder_.write(statesName_, toBytes(state + "\n" + (isSame ? states : "")));
    }
    // Sorting brings equal faults together, as unique needs, and makes their order independent of
    // the threads.
    std::ranges::sort(report_.faults);
    // What all languages share is found in each.
    const auto again = std::ranges::unique(report_.faults);
    report_.faults.erase(again.begin(), again.end());
    return std::move(report_);
  }

 private:
  void collect(const fs::path& folder) {
    std::vector<fs::directory_entry> entries(fs::directory_iterator(folder), {});
    // The iterator promises no order, and the order of jobs decides which of two clashing sources
    // wins.
    std::sort(entries.begin(), entries.end());
    for (const auto& entry : entries) {
      const std::string name = entry.path().filename().string();
      const std::string shown = entry.path().lexically_relative(content_).generic_string();
      // The three folders are compared by their path from the content folder, so one of the same
      // name further down is collected like any other.
      if (name.starts_with(".") || shown == MASTER_DATA_FOLDER || shown == TEXTS_FOLDER ||
          shown == LAYOUTS_FOLDER)
        continue;
      // Asked before going deeper: a folder that has a recipe is one source and isn't entered.
      if (const Recipe* recipe = recipeFor(name, entry.is_directory())) {
        addJob(entry, shown, *recipe);
      } else if (entry.is_directory()) {
        collect(entry.path());
      } else {
        report_.faults.push_back(shown + ": nothing is made of files with this ending");
      }
    }
  }

  void addJob(const fs::directory_entry& entry, const std::string& shown, const Recipe& recipe) {
    // The "/" of a folder's ending is not part of its name.
    const size_t ending = recipe.ending.size() - (entry.is_directory() ? 1 : 0);
    // With an ending ".atlas/" of 7 characters, the folder "ui/shop.atlas" loses 6 and leaves the
    // place "ui/shop".
    const std::string place = shown.substr(0, shown.size() - ending);
    // Ending and version go into the fingerprint, so raising a recipe's version makes its files
    // anew though the sources are the same.
    Job job{shown, {entry.path()}, std::string(recipe.ending) + std::to_string(recipe.version)};
    for (const std::string& made : recipe.made) job.outputs.push_back(place + made);
    // Captures copies, because the job runs after the entry and the strings are gone.
    job.make = [make = recipe.make, path = entry.path(), place](const std::string& language) {
      return make({path, place, language});
    };
    jobs_.push_back(std::move(job));
  }

  void addFonts() {
    std::map<std::string, std::string> fonts;  // several faces may share a file
    for (const auto& face : runtime::faces::packageFaces()) fonts[face.file] = face.source;
    for (const auto& [file, source] : fonts) {
      // These outputs lie outside rsrc/, so doJob makes them once and not for each locale.
      jobs_.push_back({source, {source}, "font", {"fonts/" + file}, [source = source](auto&&) {
                         return std::vector<Bytes>{readFile(source)};
                       }});
    }
  }

  /// It lists the other files, so they must be there.
  void addMasterData(const std::vector<MasterData>& all) {
    std::set<std::string> files;
    for (const auto& [output, print] : now_) files.insert(output);
    // The records may have got new fields since the last run.
    Job job{MASTER_DATA_FOLDER, {}, ""};
    for (const MasterData& data : all) job.outputs.push_back(masterDataFile(data.language));
    // The records are captured by reference and must live until the workers are done; the names
    // are a copy, as now_ grows when this job ends.
    job.make = [&, files](auto&&) {
      FileList list(package_, files);
      std::vector<runtime::Value> lists;
      for (const MasterData& data : all) lists.push_back(list.in(data.language));
      return packMasterData(all, lists);
    };
    jobs_.push_back(std::move(job));
  }

  void check(const std::vector<MasterData>& master) {
    Package package(package_, textsOf(master));
    checkMasterData(master, package, report_.faults);
    checkLanguages(master, package, report_.faults);
    checkLayouts(content_, package_, package, report_.faults);
  }

  /// They are made every time, since parts and drawings go into them.
  void addLayouts() {
    if (!fs::exists(content_ / LAYOUTS_FOLDER)) return;
    drawings_.emplace(content_);
    for (const fs::path& file : filesBelow(content_ / LAYOUTS_FOLDER)) {
      if (file.extension() != ".json") continue;
      const std::string shown = file.lexically_relative(content_).generic_string();
      try {
        // Files that the kit owns are read at once and give no output of their own. Layouts are
        // expanded later by the workers, so a part may come after the layout that uses it.
        LayoutKit::owns(file) ? kit_.read(file)
                              : addLayout(shown, file.stem().string(), readJson(file));
      } catch (const std::exception& error) {
        report_.faults.push_back(shown + ": " + error.what());
      }
    }
  }

  void addLayout(const std::string& shown, const std::string& name, const runtime::Value& layout) {
    // Copies the name and the layout, but reaches kit_ and drawings_ through this, so these must
    // not change while workers run.
    const auto make = [=, this](auto&&) {
      return std::vector<Bytes>{
          toBytes(runtime::toJson(expandLayout(name, layout, kit_, *drawings_)))};
    };
    jobs_.push_back({shown, {}, "", {layoutFile(name, layout)}, make});
  }

  /// Of two sources for one file the first makes it.
  void refuseClashes() {
    std::map<std::string, std::string> makers;
    // One clashing output is enough to drop the whole job, yet the loop goes on to report its
    // other clashes.
    std::erase_if(jobs_, [&](const Job& job) {
      bool clashes = false;
      for (const std::string& output : job.outputs) {
        const auto [maker, isFirst] = makers.emplace(output, job.source);
        if (isFirst) continue;
        report_.faults.push_back(job.source + ": " + maker->second + " makes " + output + " too");
        clashes = true;
      }
      return clashes;
    });
  }

  void workOnAllCores() {
    std::atomic<size_t> next = 0;
    const auto work = [&] {
      // The atomic counter gives each index to a single thread, and a thread with quick jobs
      // simply takes more of them.
      for (size_t i = next++; i < jobs_.size(); i = next++) doJob(jobs_[i]);
    };
    std::vector<std::jthread> workers;
    // hardware_concurrency() may return 0 when the number is unknown; one worker is started then.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++) {
      workers.emplace_back(work);
    }
    // Destroying a jthread joins it. This has to happen before the jobs are cleared, since the
    // workers still read them; the second call then finds the master data's job alone.
    workers.clear();
    jobs_.clear();
  }

  void doJob(const Job& job) {
    try {
      const bool always = job.inputs.empty();
      // A job without inputs is made right away and its result serves as its basis, so an
      // unchanged result isn't written again. Other jobs are judged by their inputs and made only
      // if needed.
      const std::vector<Bytes> basis = always ? job.make(FIRST_LANGUAGE) : readInputs(job);
      const std::string print = fingerprint(job.recipe, basis);
      // Outputs in rsrc/ are made for each locale if hasWords holds for any input, otherwise just
      // for the first language. A job with inputs needs at least one output here.
      const bool speaks =
          !always && job.outputs[0].starts_with("rsrc/") && std::ranges::any_of(basis, hasWords);
      for (const std::string& locale : speaks ? locales_ : std::set<std::string>{FIRST_LANGUAGE}) {
        std::vector<std::string> outputs;
        for (const std::string& output : job.outputs) outputs.push_back(placeIn(locale, output));
        // Making and writing happen outside the lock, which write takes itself; holding mutex_
        // here would lock it twice.
        if (!areUpToDate(outputs, print)) write(outputs, always ? basis : job.make(locale));
        const std::lock_guard lock(mutex_);
        // Files that were up to date are entered too, or removeLeftovers would delete them.
        for (const std::string& output : outputs) now_[output] = print;
      }
    } catch (const std::exception& error) {
      const std::lock_guard lock(mutex_);
      report_.faults.push_back(job.source + ": " + error.what());
    }
  }

  bool areUpToDate(const std::vector<std::string>& outputs, const std::string& print) const {
    // One output that is missing or has another fingerprint is enough to make all outputs of the
    // job for this locale.
    return std::ranges::all_of(outputs, [&](const std::string& output) {
      const auto old = before_.find(output);
      return old != before_.end() && old->second == print && package_.exists(output);
    });
  }

  void write(const std::vector<std::string>& outputs, const std::vector<Bytes>& made) {
    for (size_t i = 0; i < made.size(); i++) package_.write(outputs.at(i), made[i]);
    const std::lock_guard lock(mutex_);
    report_.made += static_cast<int32_t>(made.size());
  }

  /// Only what an earlier run made: other files in the package folder are none of ours.
  void removeLeftovers() {
    for (const auto& [output, print] : before_) {
      // A file whose job failed in this run isn't in now_ either, so its earlier version goes as
      // well.
      if (now_.contains(output) || !package_.exists(output)) continue;
      package_.remove(output);
      report_.removed++;
    }
  }

  // Fills before_ before any worker starts, which is why they may read it without the lock.
  // Without a manifest it stays empty and every output counts as new.
  void readManifest() {
    const Bytes bytes = manifestFolder_.read(manifestName_).value_or(Bytes());
    std::istringstream lines(std::string(bytes.begin(), bytes.end()));
    // A line is the fingerprint, a blank and the name. The name is read to the end of the line, so
    // it may contain blanks.
    for (std::string print, output; lines >> print && std::getline(lines >> std::ws, output);) {
      before_[output] = print;
    }
  }

  /// The states in which a run found nothing to complain of, and after which the package has not
  /// changed: the packers of ./play and ./test take turns.
  std::string readStates() const {
    const Bytes bytes = manifestFolder_.read(statesName_).value_or(Bytes());
    return {bytes.begin(), bytes.end()};
  }

  bool isWhole() const {
    // all_of holds for an empty list, so a missing manifest has to be ruled out separately.
    return !before_.empty() && std::ranges::all_of(before_, [&](const auto& made) {
      return package_.exists(made.first);
    });
  }

  void writeManifest() {
    if (now_ == before_) return;
    std::string text;
    for (const auto& [output, print] : now_) text += print + " " + output + "\n";
    manifestFolder_.write(manifestName_, toBytes(text));
  }

  const fs::path content_;
  const Folder package_, manifestFolder_;
  const std::string manifestName_, statesName_;
  std::set<std::string> locales_ = {FIRST_LANGUAGE};  ///< of pictures with words
  std::optional<Drawings> drawings_;
  LayoutKit kit_;
  std::vector<Job> jobs_;
  /// Files of the package to the fingerprints of what they were made from.
  std::map<std::string, std::string> before_;

  std::mutex mutex_;  ///< guards what follows
  std::map<std::string, std::string> now_;
  Report report_;
};

}  // namespace

Report pack(const fs::path& content, const fs::path& package) {
  quorral::registerClasses();
  tolvane::registerClasses();
  vorel::registerClasses();
  return Packing(content, package).run();
}

}  // namespace packer
