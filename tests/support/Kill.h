#pragma once

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

/// Runs `write(0)`, `write(1)` and so on in another process and kills that without warning. The
/// delay counts from the end of the first write, so one is whole however busy the machine is.
inline void killWhileWriting(std::chrono::microseconds delay,
                             const std::function<void(int32_t)>& write) {
  int firstDone[2];
  ASSERT_EQ(pipe(firstDone), 0);
  const pid_t writer = fork();
  ASSERT_GE(writer, 0);
  if (writer == 0) {
    // An exception must end the writer, and not carry it on into the other tests.
    [&]() noexcept {
      write(0);
      close(firstDone[1]);
      for (int32_t i = 1;; ++i) write(i);
    }();
  }
  close(firstDone[1]);
  char nothing;
  EXPECT_EQ(read(firstDone[0], &nothing, 1), 0);
  close(firstDone[0]);
  std::this_thread::sleep_for(delay);
  kill(writer, SIGKILL);
  int status = 0;
  waitpid(writer, &status, 0);
  EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "the writer crashed";
}
