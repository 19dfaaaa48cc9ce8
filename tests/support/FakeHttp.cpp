/*
 * Keeps scripted answers beside their calls until update() hands them over, as a real client
 * would.
 */
#include "support/FakeHttp.h"

using runtime::HttpAnswer;

void FakeHttp::answer(size_t call, runtime::Bytes body) {
  const auto& asked = calls_.at(call);
  answers_.emplace_back(asked,
                        HttpAnswer{Error::None, "", 200, asked->request().url, std::move(body)});
}

void FakeHttp::fail(size_t call, Error error, int32_t status) {
  const auto& asked = calls_.at(call);
  answers_.emplace_back(asked, HttpAnswer{error, "scripted", status, asked->request().url, {}});
}

void FakeHttp::update() {
  // The list is emptied first, so an answer given while a call finishes waits for the next update.
  for (const auto& [call, answer] : std::exchange(answers_, {})) call->finish(answer);
}
