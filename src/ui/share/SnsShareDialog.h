#pragma once

#include "data/compati/Constants.h"
#include "data/compati/RecordClasses.h"
#include "ui/items/Winnings.h"
#include "ui/kit/ModalScene.h"
#include "ui/share/Sns.h"

namespace runtime {
class Bitmap;
}

namespace yolkmote {

/// Hands a picture or a film to a social network, and pays the bonus for it.
class SnsShareDialog : public ModalScene {
 public:
  static constexpr int32_t SHARE_NOTICE = -1;  ///< nothing is shared yet

  /// `shareType` is a SHARE_ of YolkmoteConstants. `withSave` tells the player where it was saved.
  /// `optionMsg` goes into the message, `argi` to the server. `closeCallback` is called once, when
  /// the dialog or else its prizes have gone.
  static void show(const Ptr<runtime::Bitmap>& picture, int32_t shareType, bool withSave = false,
                   Later<void()> closeCallback = {},
                   const std::optional<std::string>& optionMsg = {}, int32_t argi = 0);
  static void showShareVideo(const std::string& path, int32_t shareType, bool withSave = false,
                             Later<void()> closeCallback = {},
                             const std::optional<std::string>& optionMsg = {});
  /// Tells what sharing would bring: "%1" becomes the item's name, "%2" its count.
  static void showShareBonus(const Ptr<ItemParam>& item, const std::string& message,
                             Later<void()> callback = {});

  struct Share {
    int32_t type = SHARE_NOTICE;
    Ptr<runtime::Bitmap> picture;
    std::string moviePath;
    bool withSave = false;
    Later<void()> closeCallback;
    std::string optionMsg;
    int32_t argi = 0;
    std::string notice;
    // What the server offers for it.
    Ptr<ItemParam> bonusItem;
    Ptr<ShareBonusDef> bonusDef;
    int32_t waitingBonusId = 0;
  };
  explicit SnsShareDialog(Share share);
  void backButtonCallback() override;
  void dispose() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void focusGainedFinish() override;
  std::string invitation() const;
  void showButtons();
  void resize();

  void press(Sns sns);
  std::string message() const;
  void handOver();
  void report(Later<void()> answered);
  void complete();
  void showPrizes(Later<void()> then);
  void leaveToPrizes();

  Share share_;
  Sns selectSns_ = Sns::TWITTER;
  Ptr<Winnings> prizes_;    ///< that the player has yet to see
  bool sharedAR_ = false;   ///< the share ends when the focus is back
  bool isLeaving_ = false;  ///< it takes no more taps
};

}  // namespace yolkmote
