#pragma once

#include "platform/tolvane/controls/Callout.h"
#include "platform/tolvane/controls/TextInput.h"
#include "platform/tolvane/data/ListCollection.h"

namespace tolvane {

/// An input that offers the known texts that begin like the typed one.
class AutoComplete : public TextInput {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  AutoComplete();

  void setSource(Ptr<ListCollection> texts) { source_ = std::move(texts); }

 private:
  void offer();

  Ptr<ListCollection> source_;
  runtime::Weak<Callout> offered_;
};

}  // namespace tolvane
