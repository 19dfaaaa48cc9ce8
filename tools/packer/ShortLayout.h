#pragma once

#include "Drawings.h"
#include "LayoutKit.h"

namespace packer {

/// The place in the package of the layout of that name.
std::string layoutFile(const std::string& name, const runtime::Value& shortForm);

/// The document of version 2.0 that the game reads. Throws with the way to the faulty node. The
/// classes of layouts must be registered.
runtime::Value expandLayout(const std::string& name, const runtime::Value& shortForm, LayoutKit kit,
                            const Drawings& drawings);

}  // namespace packer
