#pragma once

namespace varlo {

/// Gives the screens their controllers, in the app with many rooms. Also sets which screens can be opened by
/// a link from outside the app.
void linkRoomsScreens();

}  // namespace varlo
