#pragma once

#include <string>

#include "data/compati/Record.h"
#include "platform/runtime/Json.h"

/// A record from a JSON document that names some of its fields.
template <class T>
runtime::Ptr<T> record(const std::string& json) {
  auto record = std::make_shared<T>();
  record->set(runtime::parseJson(json).asMap());
  return record;
}
