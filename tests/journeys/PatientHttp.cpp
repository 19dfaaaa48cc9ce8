#include "journeys/PatientHttp.h"

#include <thread>

void PatientHttp::update() {
  network_.update();
  while (isPatient && isWaiting()) {
    std::this_thread::sleep_for(std::chrono::microseconds(200));
    network_.update();
  }
}

void PatientHttp::start(runtime::Ptr<runtime::HttpCall> call) {
  open_.push_back(call);
  const auto done =
      runtime::always([call](const runtime::HttpAnswer& answer) { call->finish(answer); });
  const runtime::HttpRequest& request = call->request();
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
