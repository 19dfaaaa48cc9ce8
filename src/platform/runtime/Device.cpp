/*
 * Answers questions about the machine through SDL, the environment and /proc, and passes on debug
 * lines. The functions stand alone, except that redirectPrints() sets the receiver that
 * debugPrint() uses.
 */
#include "platform/runtime/Device.h"

#include <SDL.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <sstream>

namespace runtime {

namespace device {

/// SDL leaves the work to this program, and reports success even where there is none.
static bool hasOpener() {
  const char* path = getenv("PATH");
  std::istringstream folders(path ? path : "");
  for (std::string folder; std::getline(folders, folder, ':');) {
    if (access((folder + "/xdg-open").c_str(), X_OK) == 0) return true;
  }
  return false;
}

bool openInBrowser(const std::string& url) {
  std::string scheme = url.substr(0, url.find("://"));
  // Setting bit 0x20 turns ASCII capitals into small letters, so "HTTPS" passes as "https".
  std::transform(scheme.begin(), scheme.end(), scheme.begin(), [](char c) { return c | 0x20; });
  return (scheme == "http" || scheme == "https") && hasOpener() && SDL_OpenURL(url.c_str()) == 0;
}

std::string clipboardText() {
  char* text = SDL_GetClipboardText();
  // The text belongs to SDL and has to be freed by it, hence the copy. Null becomes an empty
  // string.
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void setClipboardText(const std::string& text) {
  SDL_SetClipboardText(text.c_str());
}

void keepScreenOn(bool on) {
  on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

std::vector<std::string> languages() {
  std::vector<std::string> found;
  SDL_Locale* locales = SDL_GetPreferredLocales();
  // The array ends with an entry whose language is null.
  for (SDL_Locale* locale = locales; locale && locale->language; ++locale) {
    std::string& language = found.emplace_back(locale->language);
    // Only Chinese keeps its country: zh with TW gives "zh-TW", en with US just "en".
    if (language == "zh" && locale->country) language += "-" + std::string(locale->country);
  }
  SDL_free(locales);
  return found;
}

int64_t totalMemory() {
  int64_t whole = 0, resident = 0;
  FILE* file = fopen("/proc/self/statm", "r");
  if (!file) return 0;
  const int read = fscanf(file, "%ld %ld", &whole, &resident);
  fclose(file);
  // statm counts in pages: 5000 resident pages of 4096 bytes make 20,480,000.
  return read == 2 ? resident * sysconf(_SC_PAGESIZE) : 0;
}

double screenDensity() {
  float density = 0;
  // 96 is the answer where SDL knows no density.
  return SDL_GetDisplayDPI(0, &density, nullptr, nullptr) == 0 && density > 0 ? density : 96;
}

namespace {
std::function<void(const std::string&)> printReceiver;
}

void debugPrint(const std::string& line) {
  if (printReceiver) return printReceiver(line);
  fprintf(stderr, "%s\n", line.c_str());
}

void redirectPrints(std::function<void(const std::string&)> receiver) {
  printReceiver = std::move(receiver);
}

}  // namespace device

}  // namespace runtime
