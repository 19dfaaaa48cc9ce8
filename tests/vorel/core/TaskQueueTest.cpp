/*
 * Follows the progress that a TaskQueue reports as its tasks finish. startTask runs the tasks,
 * each of which has to be answered by taskDone. Partial progress is reported at once, but the
 * final 1 waits until the fake engine runs its callbacks, and much can happen to the queue in
 * between. The last tests cover the current queue of VorelGlobal and its resource paths.
 */
#include "vorel/core/TaskQueue.h"

#include <gtest/gtest.h>

#include "support/FakeEngine.h"

namespace vorel {
namespace {

using runtime::always;

struct TaskQueueTest : testing::Test {
  Later<void(double)> record() {
    return always([this](double progress) { reported.push_back(progress); });
  }

  FakeEngine engine;
  Ptr<TaskQueue> queue = std::make_shared<TaskQueue>();
  std::vector<double> reported;
};

TEST_F(TaskQueueTest, ReportsTheEndOnceAndAfterTheCallThatCompletedIt) {
  int ran = 0;
  for (int i = 0; i < 2; ++i) queue->addTask(always([&] { ++ran; }));
  queue->startTask(record());
  EXPECT_EQ(ran, 2);
  queue->taskDone();
  queue->taskDone();
  EXPECT_EQ(reported, std::vector<double>({0.5}));
  engine.runCallbacks();
  // A task added after the end still runs, but its completion reports nothing more.
  queue->addTask(always([&] { queue->taskDone(); }));
  engine.runCallbacks();
  EXPECT_EQ(reported, std::vector<double>({0.5, 1}));
}

TEST_F(TaskQueueTest, ATaskAddedBeforeTheDeliveryPutsTheEndOff) {
  queue->addTask(always([&] { queue->taskDone(); }));
  queue->startTask(record());
  // The queue was complete but had not said so yet. Now one task of two is done, which makes 0.5.
  queue->addTask(always([] {}));
  engine.runCallbacks();
  queue->taskDone();
  engine.runCallbacks();
  EXPECT_EQ(reported, std::vector<double>({0.5, 1}));
}

TEST_F(TaskQueueTest, NothingToWaitForAndNobodyWaiting) {
  queue->startTask(record());
  // An empty queue reports its end inside startTask, without waiting for callbacks.
  EXPECT_EQ(reported, std::vector<double>({1}));
  queue->end();
  queue->taskDone();
  EXPECT_FALSE(queue->isFinished());
  EXPECT_EQ(reported.size(), 1u);
  // After a reset the queue can be started again and reports a second end.
  queue->reset__deprecated();
  queue->startTask(record());
  EXPECT_EQ(reported, std::vector<double>({1, 1}));
}

TEST_F(TaskQueueTest, AQueueThatOnlyItsLoadHoldsReportsItsEnd) {
  queue->addTask(always([] {}));
  queue->startTask(record());
  const std::weak_ptr<TaskQueue> watched = queue;
  // The test gives up its pointer here, so the pending delivery has to keep the queue alive, and
  // must let go of it afterwards.
  std::exchange(queue, nullptr)->taskDone();
  engine.runCallbacks();
  EXPECT_EQ(reported, std::vector<double>({1}));
  EXPECT_TRUE(watched.expired());
}

TEST_F(TaskQueueTest, MayBeDroppedInItsOwnCallback) {
  // This listener drops the test's pointer during the delivery, yet the one given to startTask
  // must still hear of the end.
  queue->registerOnProgress(always([this] { queue = nullptr; }));
  queue->addTask(always([] {}));
  queue->startTask(record());
  queue->taskDone();
  engine.runCallbacks();
  EXPECT_EQ(queue, nullptr);
  EXPECT_EQ(reported, std::vector<double>({1}));
}

TEST_F(TaskQueueTest, TheCurrentQueueIsForgottenOnceItHasFinished) {
  VorelGlobal::setCurrentQueue(queue);
  EXPECT_EQ(VorelGlobal::getTaskQueue(), queue);
  // Without tasks the queue finishes at once and immediate() takes its place. A task added later
  // doesn't bring it back.
  queue->startTask();
  EXPECT_EQ(VorelGlobal::getTaskQueue(), TaskQueue::immediate());
  queue->addTask(always([] {}));
  EXPECT_EQ(VorelGlobal::getTaskQueue(), TaskQueue::immediate());
}

TEST(VorelGlobal, ResourcePaths) {
  // The folder is the name up to its last part, with hyphens as separators, or the name without
  // its trailing digits. Without an extension the path is empty.
  const std::array<const char*, 3> cases[] = {
      {"yolkmote-1-icon", ".png", "rsrc/yolkmote/1/yolkmote-1-icon.png"},
      {"bg-mountain2", ".png", "rsrc/bg/bg-mountain2.png"},
      {"roulette0", ".png", "rsrc/roulette/roulette0.png"},
      {"bg-1", "", ""}};
  for (const auto& [name, extension, path] : cases)
    EXPECT_EQ(VorelGlobal::makePathFromName(name, extension), path);
}

}  // namespace
}  // namespace vorel
