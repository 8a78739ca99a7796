#pragma once

namespace varlo {

/// Links all screens of the app with many rooms with their controllers, and sets which of them a link may
/// open. Call this once.
void linkRoomsScreens();

}  // namespace varlo
