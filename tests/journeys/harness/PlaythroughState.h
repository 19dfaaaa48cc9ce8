#pragma once

#include "journeys/harness/Diary.h"
#include "journeys/harness/Playthrough.h"
#include "platform/quorral/geom/Geometry.h"
#include "platform/runtime/Window.h"
#include "support/FakeBrowser.h"
#include "support/FullDisk.h"
#include "support/ReadOnlyFolder.h"
#include "support/TestFolder.h"

/// What the source files of a playthrough share.
struct Playthrough::Impl {
  explicit Impl(const std::string& title);

  const std::string title;
  TestFolder folder;
  Diary diary;
  FakeBrowser browser;
  size_t addressesTaken = 0;

  std::string deviceName = "phone";
  /// The installation ids that the devices had when they last ran, by their names.
  std::map<std::string, std::string> ids;
  std::unique_ptr<runtime::Window> window;  ///< null while the program doesn't run
  quorral::Point finger;                    ///< on the stage
  std::optional<FullDisk> fullDisk;
  std::optional<ReadOnlyFolder> lockedDisk;
  int64_t phoneIsAhead = 0;  ///< of the server, in milliseconds
};
