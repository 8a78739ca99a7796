#pragma once

namespace varlo {

/// Says who builds which screen in the app with many rooms, and which of them a link may open. Once.
void linkRoomsScreens();

}  // namespace varlo
