#pragma once

#include <string>
#include <utility>
#include <vector>

#include "platform/runtime/Http.h"

/// An HTTP client without a network, installed while it lives. The test looks at the calls and
/// answers them; each answer arrives in the next update().
///
///   FakeHttp http;
///   startWhatAsks();
///   EXPECT_EQ(http.last().request().url, "http://host/rsrc/a.png");
///   http.answer(bytes);
///   http.update();
class FakeHttp : public runtime::HttpClient {
 public:
  using Error = runtime::HttpAnswer::Error;

  FakeHttp() { runtime::installHttp(this); }
  FakeHttp(const FakeHttp&) = delete;
  FakeHttp& operator=(const FakeHttp&) = delete;
  ~FakeHttp() override { runtime::installHttp(nullptr); }

  /// Every call so far, ended ones included.
  const std::vector<runtime::Ptr<runtime::HttpCall>>& calls() const { return calls_; }
  runtime::HttpCall& last() const { return *calls_.at(calls_.size() - 1); }

  /// Answer the last call, or the one given.
  void answer(runtime::Bytes body) { answer(calls_.size() - 1, std::move(body)); }
  void answer(size_t call, runtime::Bytes body);
  void fail(Error error, int32_t status = 0) { fail(calls_.size() - 1, error, status); }
  void fail(size_t call, Error error, int32_t status = 0);

  void update() override;

 private:
  void start(runtime::Ptr<runtime::HttpCall> call) override { calls_.push_back(std::move(call)); }

  std::vector<runtime::Ptr<runtime::HttpCall>> calls_;
  std::vector<std::pair<runtime::Ptr<runtime::HttpCall>, runtime::HttpAnswer>> answers_;
};
