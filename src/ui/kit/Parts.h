#pragma once

#include <array>
#include <map>

#include "platform/quorral/display/Image.h"
#include "platform/quorral/display/Sprite.h"
#include "platform/runtime/ByteStream.h"
#include "util/StringUtil.h"
#include "vorel/core/TaskQueue.h"

namespace yolkmote {

using quorral::DisplayObject;
using quorral::Event;
using runtime::always;
using runtime::guard;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;

struct ItemParam;

/// The text of a key, with the arguments in the places "%1", "%2", …
std::string uiText(const std::string& key);
template <class... Args>
std::string uiText(const std::string& key, const Args&... args) {
  return StringUtil::format(uiText(key), args...);
}
/// "1,234,567"
inline std::string withCommas(double number) {
  return StringUtil::getNumStringCommas(number);
}

/// The named parts of a built layout and what is done with them; screens, rows and groups all speak
/// these words.
///
/// A path is a name, or names joined by dots. Each is looked for at any depth below the one before,
/// and the one nearest the top wins: "title" finds "dialogSprite.title". The empty path is the
/// whole. A part that is missing, or of another kind, throws with its path.
class Parts {
 public:
  Parts() = default;
  Parts(const Parts&) = delete;
  virtual ~Parts() = default;

  template <class T = DisplayObject>
  Ptr<T> part(std::string_view path) const {
    auto found = std::dynamic_pointer_cast<T>(findPart(path));
    if (!found) missing(path);
    return found;
  }
  Ptr<DisplayObject> findPart(std::string_view path) const;  ///< null when there is none

  /// Each text begins at the size of the layout, however far the one before had to shrink. A name
  /// or another single word shrinks to one line where a sentence would be broken.
  void setText(std::string_view path, const std::string& text);
  void setTextColor(std::string_view path, uint32_t color);
  void setShown(std::string_view path, bool shown) { part(path)->setVisible(shown); }
  /// For buttons of every kind.
  void setEnabled(std::string_view path, bool enabled);
  /// Replaces the button's earlier action. A button around it doesn't hear of the tap.
  void onTap(std::string_view path, std::function<void()> action);

  // ---- pictures ------------------------------------------------------------------------------
  // A picture is fitted into the box that the layout gave the image, whole and in its middle. The
  // image is blank until the picture is there, and only the last one asked for arrives. A screen
  // that is being set up waits for it.
  /// An empty name leaves the image blank.
  void setPicture(std::string_view path, const std::string& name);
  /// An empty name brings back what the layout shows there.
  void setPictureOrOwn(std::string_view path, const std::string& name);
  void setTexture(std::string_view path, const Ptr<quorral::Texture>& texture);
  /// A player's picture from his social network, with its mark in "imgSns" if the layout has that,
  /// or else his avatar. For any record with these three fields.
  template <class Player>
  void setPlayer(std::string_view path, const Player& player) {
    setPlayer(path, player.avatar, player.snsProfileImage, player.snsType);
  }
  void setPlayer(std::string_view path, int32_t avatar,
                 const std::optional<runtime::Bytes>& snsPicture = {}, int32_t snsType = -1);
  /// An item's small picture, name and count; an empty path leaves that one out.
  void setItem(const ItemParam& item, std::string_view icon = "icon",
               std::string_view name = "name", std::string_view count = "num");

  /// Makes a text as high as its words, so that the scroller around it shows them all.
  void setLongText(std::string_view scroller, std::string_view path, const std::string& text);

  // ---- motion --------------------------------------------------------------------------------
  /// Plays the layout's tweens of a name on a part and all below it. Without any, `done` is called
  /// at once.
  void play(std::string_view path, const std::string& tween, const Later<void()>& done = {});
  /// Jumps to the end of these tweens and leaves all others alone, unless they move the same node.
  void pose(std::string_view path, const std::string& tween);

  /// For the guide's arrow: the middle of a part in the scene, its width and its height.
  std::array<double, 4> placeOf(std::string_view path) const;

 protected:
  /// Null until the layout is built.
  virtual Ptr<DisplayObject> root() const = 0;
  /// Where pictures load.
  virtual Ptr<vorel::TaskQueue> loads() const { return vorel::TaskQueue::immediate(); }
  /// Drops the actions and the pictures that are on their way.
  void releaseParts();

 private:
  struct Frame;

  [[noreturn]] static void missing(std::string_view path);
  /// The frame of an image, blank and waiting for nothing.
  Ptr<Frame> emptyFrame(std::string_view path);

  std::map<Ptr<DisplayObject>, Ptr<Frame>> frames_;
  std::map<Ptr<DisplayObject>, Ptr<std::function<void()>>> actions_;
  std::map<Ptr<DisplayObject>, bool> onelineTexts_;  ///< as the layout has them
};

}  // namespace yolkmote
