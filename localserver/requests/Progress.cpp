// What opens when.
#include "localserver/rules/Progress.h"
#include "localserver/Topic.h"

namespace yolkmote::server {

namespace {

using Flags = NoticeFlagData;

Value finishNotice(Call& call) {
  setNoticeState(call, call.number(), Flags::FLAG_DONE);
  return nullptr;
}

template <int32_t NOTICE>
void raise(Call& call) {
  raiseNotice(call, NOTICE);
}

}  // namespace

void progressTopic(Topic& topic) {
  topic.answer(Words::PACKET_DONE_NOTICE_GUIDE, finishNotice);
  topic.after(Words::GENERAL_ENTER_SHOP, raise<Flags::NOTICE_FIRST_SHOPPING>);
  topic.after(Words::GENERAL_ENTER_COLLECTION, raise<Flags::NOTICE_FIRST_PICTURE_BOOK>);
  topic.after(Words::GENERAL_ENTER_DECORATION, raise<Flags::NOTICE_ROOM_DECORATION>);
  topic.after(Words::GENERAL_ENTER_HOME, raiseHomeNotice);
  topic.after(Words::PACKET_FINISHED_TUTORIAL_GUIDE, raiseHomeNotice);
  topic.afterEach(openWhatIsEarned);
}

}  // namespace yolkmote::server
