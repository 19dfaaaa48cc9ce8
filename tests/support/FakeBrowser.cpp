/*
 * Puts a script named xdg-open at the front of PATH, which adds a line to a file for each call.
 * The readers poll that file, as the script runs in a process of its own.
 */
#include "support/FakeBrowser.h"

#include <chrono>
#include <cstdlib>
#include <sstream>
#include <thread>

FakeBrowser::FakeBrowser() : path_(getenv("PATH")) {
  const std::string script = "#!/bin/sh\necho \"$#:$1\" >> " + folder_.place() + "/calls\n";
  folder_.write("xdg-open", {script.begin(), script.end()});
  std::filesystem::permissions(folder_.place() + "/xdg-open", std::filesystem::perms::owner_all);
  setenv("PATH", (folder_.place() + ":" + path_).c_str(), 1);
}

FakeBrowser::~FakeBrowser() {
  setenv("PATH", path_.c_str(), 1);
}

std::string FakeBrowser::calls() const {
  // Waits 5 seconds at most.
  for (int i = 0; i < 500 && folder_.size("calls") < 1; ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  const runtime::Bytes calls = folder_.read("calls").value_or(runtime::Bytes());
  return {calls.begin(), calls.end()};
}

std::string FakeBrowser::address(size_t call) const {
  for (int i = 0; i < 3000; ++i) {
    const runtime::Bytes calls = folder_.read("calls").value_or(runtime::Bytes());
    std::istringstream lines(std::string(calls.begin(), calls.end()));
    std::string line;
    // A line without its line break may be half written, and is left for the next look.
    for (size_t n = 0; std::getline(lines, line) && !lines.eof(); ++n) {
      // Cuts at the first colon only, since an address has colons too.
      if (n == call) return line.substr(line.find(':') + 1);
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  return "";
}
