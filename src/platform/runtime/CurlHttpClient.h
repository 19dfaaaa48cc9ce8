#pragma once

#include <deque>
#include <list>

#include "platform/runtime/Http.h"

namespace runtime {

/// Requests over the network: http and https only, servers must prove who they are.
class CurlHttpClient : public HttpClient {
 public:
  CurlHttpClient();
  CurlHttpClient(const CurlHttpClient&) = delete;
  CurlHttpClient& operator=(const CurlHttpClient&) = delete;
  ~CurlHttpClient() override;

  void update() override;

 private:
  class Transfer;

  void start(Ptr<HttpCall> call) override;
  void beginWaiting();
  /// Lets the transfers do all that they can without waiting. Nobody is called back.
  void drive();
  void endFinished();
  void endSilent();
  void end(const Transfer& transfer, HttpAnswer answer);

  void* multi_;
  std::list<Transfer> transfers_;
  std::deque<std::pair<Ptr<HttpCall>, HttpAnswer>> answered_;
};

}  // namespace runtime
