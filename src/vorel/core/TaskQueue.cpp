#include "vorel/core/TaskQueue.h"

#include <limits>

#include "platform/runtime/Text.h"
#include "vorel/core/VorelGlobal.h"

namespace vorel {

namespace {

class ImmediateTaskQueue : public TaskQueue {
 public:
  void addTask(Later<void()> task) override {
    started_ = true;
    task();
  }
  void taskDone() override {}
};

/// Counts wrap: an abandoned queue stands at the largest number and may still be added to.
void increase(int32_t& count) {
  count = static_cast<int32_t>(static_cast<uint32_t>(count) + 1);
}

}  // namespace

const Ptr<TaskQueue>& TaskQueue::immediate() {
  static const Ptr<TaskQueue> queue = std::make_shared<ImmediateTaskQueue>();
  return queue;
}

void TaskQueue::addTask(Later<void()> task) {
  increase(numRequested_);
  if (started_) {
    task();
  } else {
    tasks_.push_back(std::move(task));
  }
}

void TaskQueue::taskDone() {
  const auto self = shared_from_this();
  increase(numDone_);
  if (progress() < 1) return notify(progress());
  // By the time of the delivery there may be new tasks, so the ratio is worked out again.
  VorelGlobal::engine()->addSequentialCallback(runtime::always([self] {
    const double now = self->progress();
    self->notify(now);
    // A callback may own the queue, which then goes with it.
    if (now >= 1) const auto finished = std::exchange(self->callbacks_, {});
  }));
}

void TaskQueue::notify(double progress) {
  // A callback may register further ones, which are called as well.
  for (size_t i = 0; i < callbacks_.size(); ++i) {
    const auto callback = callbacks_[i];
    callback(progress);
  }
}

void TaskQueue::startTask(Later<void(double)> onProgress) {
  if (started_) return;
  const auto self = shared_from_this();
  if (onProgress) callbacks_.push_back(std::move(onProgress));
  started_ = true;
  if (tasks_.empty()) return notify(1);
  for (size_t i = 0; i < tasks_.size(); ++i) {
    const auto task = tasks_[i];
    task();
  }
  tasks_.clear();
}

void TaskQueue::registerOnProgress(Later<void(double)> onProgress) {
  if (!started_) {
    callbacks_.push_back(std::move(onProgress));
  } else if (numRequested_ == 0) {
    onProgress(1);
  } else {
    callbacks_.push_back(onProgress);
    onProgress(progress());
  }
}

void TaskQueue::end() {
  tasks_.clear();
  callbacks_.clear();
  numRequested_ = std::numeric_limits<int32_t>::max();
  numDone_ = 0;
}

void TaskQueue::reset__deprecated() {
  end();
  numRequested_ = 0;
  started_ = false;
}

std::string TaskQueue::getTraceString() const {
  return "TaskQueue: " + runtime::toText(started_) + ", " + runtime::toText(numDone_) + ", " +
         runtime::toText(numRequested_);
}

}  // namespace vorel
