#pragma once

namespace domain {

/// Makes the model's messages known by their names on the wire.
void registerClasses();

}  // namespace domain
