#pragma once

#include "platform/runtime/ByteStream.h"

namespace yolkmote {

/// Free-form values inside a stream, in the AMF 3 encoding: null, truth, numbers, texts, bytes,
/// lists, and maps as objects without a class.
class Amf3 {
 public:
  /// Throws ValueError for other values.
  static void write(runtime::ByteWriter& out, const runtime::Value& value);
  /// Throws DataError for broken data and for types that the game doesn't store.
  static runtime::Value read(runtime::ByteReader& in);
};

}  // namespace yolkmote
