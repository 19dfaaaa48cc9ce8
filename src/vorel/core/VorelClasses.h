#pragma once

namespace vorel {

/// Makes the framework's own classes known by name to whoever reads layouts.
void registerClasses();

}  // namespace vorel
