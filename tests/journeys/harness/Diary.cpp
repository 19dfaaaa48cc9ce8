/*
 * Keeps what is printed in memory and in a file, and holds back the first line of trouble that
 * nobody announced. The redirected prints call into this object, so the destructor has to end the
 * redirection before the members are gone.
 */
#include "journeys/harness/Diary.h"

#include <filesystem>

#include "platform/runtime/Device.h"

namespace {

bool has(const std::string& line, const std::string& words) {
  return line.find(words) != std::string::npos;
}

bool isTrouble(const std::string& line) {
  return has(line, "] [WARN] [") || has(line, "] [ERROR] [") || line.starts_with("Engine#traceLog");
}

}  // namespace

Diary::Diary(const std::string& file) : path_(file) {
  std::filesystem::create_directories(std::filesystem::path(file).parent_path());
  file_.open(file);
  runtime::device::redirectPrints([this](const std::string& line) { write(line); });
}

Diary::~Diary() {
  runtime::device::redirectPrints(nullptr);
}

void Diary::write(const std::string& line) {
  // At once: a crash leaves the file as the only witness. While the disk is full it has gaps.
  file_.clear();
  file_ << line << std::endl;
  lines_.push_back(line);
  const auto isMeant = [&](const std::string& words) { return has(line, words); };
  // Later trouble is dropped until takeSurprise() empties the place. Announced words excuse only
  // lines written after them.
  if (surprise_.empty() && isTrouble(line) && std::ranges::none_of(announced_, isMeant))
    surprise_ = line;
}

std::string Diary::takeSurprise() {
  return std::exchange(surprise_, "");
}

int32_t Diary::count(const std::string& words) const {
  return static_cast<int32_t>(
      std::ranges::count_if(lines_, [&](const std::string& line) { return has(line, words); }));
}

std::string Diary::tail() const {
  constexpr size_t LINES = 10, WIDTH = 160;
  std::string text = "the end of " + path_ + ":";
  // The smaller count keeps the unsigned difference from wrapping: of 4 lines it starts at 0, of
  // 25 at 15.
  for (size_t i = lines_.size() - std::min(lines_.size(), LINES); i < lines_.size(); ++i) {
    const std::string& line = lines_[i];
    // Without a tab, find gives npos, and npos + 1 is 0, so the whole line counts.
    text += "\n  " + line.substr(line.find('\t') + 1, WIDTH);
  }
  return text;
}
