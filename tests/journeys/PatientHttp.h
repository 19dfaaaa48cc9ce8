#pragma once

#include "platform/runtime/CurlHttpClient.h"

/// The network without its chance: every request is answered within the frame that sent it, so that
/// a journey is the same on a slow machine.
class PatientHttp : public runtime::HttpClient {
 public:
  void update() override;

  /// Let answers take their time.
  bool isPatient = true;
  std::map<std::string, std::string> pages;  ///< a web of its own, by address

 private:
  void start(runtime::Ptr<runtime::HttpCall> call) override;
  bool isWaiting();

  runtime::CurlHttpClient network_;
  std::vector<runtime::Ptr<runtime::HttpCall>> open_;
};
