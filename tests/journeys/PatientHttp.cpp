#include "journeys/PatientHttp.h"

#include <thread>

#include "platform/runtime/Deferred.h"

void PatientHttp::update() {
  network_.update();
  while (isPatient && isWaiting()) {
    std::this_thread::sleep_for(std::chrono::microseconds(200));
    network_.update();
  }
}

void PatientHttp::start(runtime::Ptr<runtime::HttpCall> call) {
  const runtime::HttpRequest& request = call->request();
  const auto page = pages.find(request.url);
  if (page != pages.end()) {
    const runtime::Bytes html(page->second.begin(), page->second.end());
    const runtime::HttpAnswer answer{.status = 200, .url = page->first, .body = html};
    return runtime::defer(runtime::always([call, answer] { call->finish(answer); }));
  }
  open_.push_back(call);
  const auto done =
      runtime::always([call](const runtime::HttpAnswer& answer) { call->finish(answer); });
  if (request.method == runtime::HttpRequest::Method::Get) {
    network_.get(request.url, done);
  } else {
    network_.post(request.url, request.form, done);
  }
}

bool PatientHttp::isWaiting() {
  std::erase_if(open_, [](const auto& call) { return call->ended(); });
  return !open_.empty();
}
