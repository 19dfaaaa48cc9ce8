#pragma once

#include <memory>

namespace runtime {

template <class T>
using Ptr = std::shared_ptr<T>;
template <class T>
using Weak = std::weak_ptr<T>;

class ClassInfo;

/// Whatever a Value can hold by reference: records, textures, text formats, display objects.
class Object {
 public:
  Object() = default;
  Object(const Object&) = default;
  Object& operator=(const Object&) = default;
  virtual ~Object() = default;

  /// The description of the object's own class; classes that layouts create and tweens move
  /// override it, all others share the one of Object.
  virtual const ClassInfo& classOf() const;
};

/// Keeps an object alive until no callback is running. Whoever takes an object out of the world
/// (dispose, removal from a parent) hands it over here first, so that anything may remove itself
/// from inside its own callback.
void keepForNow(Ptr<const void> object);

/// Lets go of what keepForNow() holds. Called between frames, never from a callback.
void releaseKept();

}  // namespace runtime
