#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// One record of every class, by tag, with something else than the default in every field.
std::vector<Ptr<Record>> filledRecords();

}  // namespace yolkmote
