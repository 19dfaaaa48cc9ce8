#pragma once

#include "platform/runtime/Value.h"

namespace tolvane {

using runtime::Value;

/// What is dragged, in one or several formats.
class DragData {
 public:
  bool hasDataForFormat(const std::string& format) const { return byFormat_.count(format) != 0; }
  /// Null for a format that it isn't there in.
  Value getDataForFormat(const std::string& format) const;
  void setDataForFormat(const std::string& format, Value data) {
    byFormat_[format] = std::move(data);
  }

 private:
  std::map<std::string, Value> byFormat_;
};

inline Value DragData::getDataForFormat(const std::string& format) const {
  const auto data = byFormat_.find(format);
  return data == byFormat_.end() ? Value() : data->second;
}

}  // namespace tolvane
