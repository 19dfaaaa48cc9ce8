/*
 * Turns layout documents from JSON text into values and back, leaving the writing to the stable
 * encoder with two blanks a level or none.
 */
#include "quorralbuilder/engine/format/DefaultDataFormatter.h"

#include "platform/runtime/Json.h"
#include "quorralbuilder/engine/format/StableJSONEncoder.h"

namespace quorralbuilder {

runtime::Value DefaultDataFormatter::read(const runtime::Value& data) const {
  return data.isText() ? runtime::parseJson(data.asText()) : data;
}

std::string DefaultDataFormatter::write(const runtime::Value& data) const {
  return StableJSONEncoder::stringify(data, prettyData ? 2 : 0);
}

}  // namespace quorralbuilder
