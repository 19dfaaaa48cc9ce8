/*
 * Looks up form fields and records which function answers each request type.
 */
#include "localserver/Topic.h"

#include "platform/runtime/Text.h"

namespace yolkmote::server {

const std::string& Form::field(std::string_view name) const {
  // Of several fields with one name, the first counts.
  for (const auto& [key, value] : *this) {
    if (key == name) return value;
  }
  refuse("no field " + std::string(name));
}

void Topic::answer(int32_t type, Request request) {
  // The exchange stores the new function and returns the old one, which must be null.
  if (std::exchange(requests[type].request, request)) {
    throw std::logic_error("two topics answer request " + runtime::toText(type));
  }
}

void Topic::answerAgain(int32_t type, Request request) {
  // Goes first, so a second claim throws before the flag is set.
  answer(type, request);
  requests[type].answersAgain = true;
}

void Topic::fill(int32_t type, size_t index, Request element) {
  requests[type].elements[index] = element;
}

Value nothing(Call&) {
  return nullptr;
}

}  // namespace yolkmote::server
