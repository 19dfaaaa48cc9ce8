#include "ui/guide/GuideTalkPanel.h"

#include "util/Logger.h"

namespace yolkmote {

void GuideTalkPanel::showNoticeTutorial(int32_t noticeFlag, std::function<void()>, GuideArrow,
                                        std::function<void()>) {
  Logger::debug("missing: guide talk of notice {}", noticeFlag);
}
void GuideTalkPanel::resumeGuideTalk(std::function<void()>, GuideArrow) {}

}  // namespace yolkmote
