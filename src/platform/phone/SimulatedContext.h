#pragma once

#include <map>

#include "platform/phone/SimulatedDevice.h"

namespace phone {

/// An extension of a simulated phone, as a table of functions.
class SimulatedContext : public NativeContext {
 public:
  using Arguments = Value::List;

  explicit SimulatedContext(std::shared_ptr<SimulatedDevice> device) : device_(std::move(device)) {}
  Value call(std::string_view function, const Arguments& arguments) override;

 protected:
  static Value nothing(const Arguments&) { return nullptr; }
  /// Does the work between two frames when its time has come, unless the extension is closed by
  /// then.
  void after(uint32_t millis, std::function<void()> work);

  std::shared_ptr<SimulatedDevice> device_;
  std::map<std::string, std::function<Value(const Arguments&)>, std::less<>> functions_;

 private:
  void at(uint32_t time, std::function<void()> work);
};

}  // namespace phone
