#pragma once

namespace tolvane {

/// Makes the controls and layouts known by name to whoever reads layouts.
void registerClasses();

}  // namespace tolvane
