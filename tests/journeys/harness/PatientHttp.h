#pragma once

#include <functional>
#include <map>

#include "journeys/harness/Chance.h"
#include "platform/runtime/CurlHttpClient.h"

/// The network without its chance: every request is answered within the frame that sent it, so that
/// a journey is the same on a slow machine.
class PatientHttp : public runtime::HttpClient {
 public:
  void update() override;

  /// Answers to requests from now on come so many seconds of the game late.
  double delay = 0;
  /// By chance each one comes up to so many seconds later still, so that they overtake one another.
  double unrest = 0;
  /// When set, a network that wants a login of its own answers everything with it, and at once.
  std::string foreignPage;
  std::map<std::string, std::string> pages;  ///< a web of its own, by address
  /// Hears of each request just before it leaves.
  std::function<void(const runtime::HttpRequest&)> onRequest;

 private:
  struct Open {
    runtime::Ptr<runtime::HttpCall> call;
    uint32_t due;
    std::optional<runtime::HttpAnswer> answer;
  };

  void start(runtime::Ptr<runtime::HttpCall> call) override;
  void waitForAnswers();
  /// False when none is due.
  bool deliverNext();

  runtime::CurlHttpClient network_;
  Chance chance_{1};
  std::list<Open> open_;  ///< in the order of asking
};
