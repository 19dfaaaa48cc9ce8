#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// A talk of the tutorial.
struct GuideTalkDef : RecordOf<GuideTalkDef, 24> {
  // Where something is shown.
  static constexpr int32_t NONE = 0;
  static constexpr int32_t FRONT = 1;
  static constexpr int32_t LEFT = 2;
  static constexpr int32_t RIGHT = 3;
  static constexpr int32_t CENTER = 4;
  static constexpr int32_t WINDOW = 5;
  static constexpr int32_t BACKGROUND = 6;
  static constexpr int32_t FILL = 7;
  static constexpr int32_t SHUTTER = 8;
  static constexpr int32_t PICTURE_IMAGE = 9;

  static constexpr int8_t EVENT_NONE = -1;
  static constexpr int8_t EVENT_CHANGE = 0;
  static constexpr int8_t EVENT_ANIMATION = 1;
  static constexpr int8_t EVENT_CHOICES = 2;
  static constexpr int8_t EVENT_BACKGROUND = 3;
  static constexpr int8_t EVENT_DISAPPEAR = 4;
  static constexpr int8_t EVENT_TWEEN = 5;
  static constexpr int8_t EVENT_MUSIC = 6;
  static constexpr int8_t EVENT_EMOTION = 7;
  static constexpr int8_t EVENT_PICTURE_IMAGE = 8;
  static constexpr int8_t EVENT_OPPONENT_POS = 9;
  static constexpr int8_t EVENT_BACKGROUND_POS = 10;
  static constexpr int8_t EVENT_SOUND = 11;
  static constexpr int8_t EVENT_FOCUS_CHARACTER = 12;
  static constexpr int8_t EVENT_MOVIE = 13;
  static constexpr int8_t EVENT_BACKGROUND_SPINE = 14;
  static constexpr int8_t EVENT_SCREEN_EFFECT = 15;
  static constexpr int8_t EVENT_EXTRA = 16;
  static constexpr int8_t EVENT_CALLBACK = 17;
  static constexpr int8_t EVENT_INTERRUPTION = 18;
  static constexpr int8_t EVENT_GUIDE_ARROW = 19;

  static constexpr int32_t POS_LEFT = -1;
  static constexpr int32_t POS_CENTER = 0;
  static constexpr int32_t POS_RIGHT = 1;
  static constexpr int32_t EXTRA = INT32_MIN;

  int32_t id = 0;
  Ptr<GuideTalkParagraphParam> paragraph;
  bool cannotSkip = false;
  RECORD_FIELDS(id, paragraph, cannotSkip)
};

struct GuideTalkParagraphParam : RecordOf<GuideTalkParagraphParam, 25> {
  MaybeList<Ptr<GuideTalkSentenceParam>> sentences;
  RECORD_FIELDS(sentences)
};

/// A step of a talk.
struct GuideTalkSentenceParam : RecordOf<GuideTalkSentenceParam, 26> {
  bool word = false;  ///< shows the next text of the talk
  int8_t event = 0;   ///< EVENT_ value of GuideTalkDef
  int32_t paramInt = 0;
  std::string paramStr;
  float waitTime = 0;             ///< seconds the step holds at least
  float forceTime = 0;            ///< seconds after which a text ends by itself; 0 or less: never
  bool nextWordsConnect = false;  ///< the next text is appended to this one
  bool forceWordsFinish = false;  ///< goes on without a tap
  RECORD_FIELDS(word, event, paramInt, paramStr, waitTime, forceTime, nextWordsConnect,
                forceWordsFinish)
};

}  // namespace yolkmote
