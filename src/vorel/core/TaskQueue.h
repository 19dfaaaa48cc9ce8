#pragma once

#include <string>
#include <vector>

#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace vorel {

using runtime::Later;
using runtime::Ptr;

/// The loading protocol of every screen. Each task starts some work and reports its end with one
/// taskDone(); the queue counts and tells how far the loads have come. Loads hold the queue, and it
/// holds itself while it reports, so it is always made with std::make_shared.
class TaskQueue : public std::enable_shared_from_this<TaskQueue> {
 public:
  virtual ~TaskQueue() = default;

  /// For loads that nobody waits for: runs each task at once and counts nothing.
  static const Ptr<TaskQueue>& immediate();

  /// Runs the task at once when the queue has started.
  virtual void addTask(Later<void()> task);
  /// The last one of all delivers its progress through the engine's sequential callbacks.
  virtual void taskDone();
  /// Runs the kept tasks. Progress is done / requested, a value of 1 or more means finished;
  /// without any task the callbacks get 1 at once. A second start does nothing.
  void startTask(Later<void(double)> onProgress = {});
  void registerOnProgress(Later<void(double)> onProgress);
  /// Abandons the queue: nobody hears of it any more.
  void end();
  /// As if it were new. What still loads counts for the queue's next use, so a new one is better.
  void reset__deprecated();

  bool isStarted() const { return started_; }
  bool isFinished() const { return started_ && numDone_ >= numRequested_; }
  int32_t numRest() const {
    return static_cast<int32_t>(static_cast<uint32_t>(numRequested_) - numDone_);
  }
  std::string getTraceString() const;

 protected:
  bool started_ = false;

 private:
  double progress() const { return static_cast<double>(numDone_) / numRequested_; }
  void notify(double progress);

  std::vector<Later<void()>> tasks_;
  std::vector<Later<void(double)>> callbacks_;
  int32_t numRequested_ = 0, numDone_ = 0;
};

}  // namespace vorel
