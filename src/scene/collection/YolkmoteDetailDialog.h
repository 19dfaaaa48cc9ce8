#pragma once

#include "ui/kit/ModalScene.h"

namespace quorral {
class SwipeRecognizer;
}

namespace yolkmote {

class SerifUI;
struct YolkmoteDef;

/// The card of a creature. It leafs through a list of them, round and round.
class YolkmoteDetailDialog : public ModalScene {
 public:
  using Creatures = std::vector<Ptr<YolkmoteDef>>;

  static void show(const Creatures& yolkmotes, int32_t currentIndex, bool fromCollection = true);
  /// Leads to the kitchen, or says what is in the way; calls back after buying the note.
  static void tryCook(const Ptr<YolkmoteDef>& def, Later<void()> buyRecipeNoteFunc = {});
  /// `callback` runs only after a wanted slot was written and its message closed.
  static void addWantedYolkmote(Screen& screen, const Ptr<YolkmoteDef>& def,
                                Later<void()> callback = {});

  YolkmoteDetailDialog(Creatures creatures, int32_t index, bool fromCollection);
  ~YolkmoteDetailDialog() override;

  void backButtonCallback() override;
  void advanceTime(double seconds) override;
  void dispose() override;

 private:
  static constexpr int32_t BACK = -1, NEXT = 1;

  void layoutBuilt(const BuildResult&) override;
  void transitionOpenFinished() override;
  void shown() override;

  const Ptr<YolkmoteDef>& creature() const { return creatures_.at(index_); }
  void setupPaging();
  void turnTo(int32_t direction);
  void fill();
  void fillFacts();
  void fillVoices();
  void updateButtons();
  void placeInRoom();

  const Creatures creatures_;
  int32_t index_;
  const bool fromCollection_;
  std::unique_ptr<SerifUI> serif_;
  std::unique_ptr<quorral::SwipeRecognizer> swipes_;
};

}  // namespace yolkmote
