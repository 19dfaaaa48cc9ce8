#pragma once

namespace quorral {

/// Makes the display framework's classes known by name to whoever reads layouts.
void registerClasses();

}  // namespace quorral
