#pragma once

#include <deque>
#include <map>
#include <optional>

#include "support/FakeHttp.h"

/// A network that follows a script. An address in `files` gets that file, every other one the next
/// answer, the last one for ever. No bytes are a missing file.
class ScriptedHttp : public FakeHttp {
 public:
  std::map<std::string, runtime::Bytes> files;
  void play(std::deque<std::optional<runtime::Bytes>> answers) { answers_ = std::move(answers); }

  void update() override {
    for (; seen_ < calls().size(); ++seen_) {
      const auto& request = calls()[seen_]->request();
      if (request.method == runtime::HttpRequest::Method::Post) continue;
      if (const auto file = files.find(request.url); file != files.end()) {
        answer(seen_, file->second);
        continue;
      }
      if (answers_.empty()) break;
      const auto next = answers_.front();
      if (answers_.size() > 1) answers_.pop_front();
      next ? answer(seen_, *next) : fail(seen_, Error::Status, 404);
    }
    FakeHttp::update();
  }

  /// The files that were asked for since the last look.
  std::vector<std::string> takeUrls() {
    std::vector<std::string> urls;
    for (; told_ < calls().size(); ++told_) {
      const auto& request = calls()[told_]->request();
      if (request.method == runtime::HttpRequest::Method::Get) urls.push_back(request.url);
    }
    return urls;
  }

 private:
  std::deque<std::optional<runtime::Bytes>> answers_;
  size_t seen_ = 0, told_ = 0;
};
