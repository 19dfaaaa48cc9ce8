#pragma once

#include <pugixml.hpp>

#include "platform/runtime/Value.h"

namespace runtime {

/// A parsed XML document, such as a texture atlas or a particle configuration.
class XmlDocument : public Object {
 public:
  /// Throws DataError, whose message tells the line, when the bytes are no XML document.
  explicit XmlDocument(const Bytes& text);

  /// The outermost element. pugixml answers an empty node or text for whatever isn't there.
  pugi::xml_node root() const { return document_.document_element(); }

 private:
  pugi::xml_document document_;
};

}  // namespace runtime
