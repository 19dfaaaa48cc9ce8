#include "journeys/harness/PatientHttp.h"

#include <thread>

#include "platform/runtime/Clock.h"

namespace {
/// On the machine's clock: the game's stands still meanwhile.
constexpr auto PATIENCE = std::chrono::minutes(2);
}  // namespace

void PatientHttp::update() {
  do {
    waitForAnswers();
  } while (deliverNext());
}

void PatientHttp::start(runtime::Ptr<runtime::HttpCall> call) {
  const runtime::HttpRequest& request = call->request();
  if (onRequest) onRequest(request);
  const bool isForeign = !foreignPage.empty();
  const double wait = isForeign ? 0 : delay + chance_.between(0, 1) * unrest;
  Open& open = open_.emplace_back(call, runtime::getTimer() + static_cast<uint32_t>(wait * 1000));
  const auto page = pages.find(request.url);
  if (isForeign || page != pages.end()) {
    const std::string& text = isForeign ? foreignPage : page->second;
    open.answer = {.status = 200, .url = request.url, .body = {text.begin(), text.end()}};
    return;
  }
  const auto keep =
      runtime::always([&open](const runtime::HttpAnswer& answer) { open.answer = answer; });
  network_.send(request, keep);
}

void PatientHttp::waitForAnswers() {
  using std::chrono::steady_clock;
  const auto isOut = [](const Open& open) { return !open.answer; };
  const auto latest = steady_clock::now() + PATIENCE;
  while (std::ranges::any_of(open_, isOut)) {
    if (steady_clock::now() > latest) throw std::runtime_error("the network never answers");
    network_.update();
    if (std::ranges::any_of(open_, isOut))
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

bool PatientHttp::deliverNext() {
  const auto next = std::ranges::find_if(open_, [](const Open& open) {
    return static_cast<int32_t>(runtime::getTimer() - open.due) >= 0;
  });
  if (next == open_.end()) return false;
  const Open open = std::move(*next);
  open_.erase(next);
  open.call->finish(*open.answer);
  return true;
}
