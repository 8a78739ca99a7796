// Precompiled headers for code that uses screens. A change to one of these headers recompiles all of that
// code.
#include "domain/context/context.h"
#include "domain/money/stats_money.h"
#include "domain/navigation/screens.h"
#include "domain/player/player_info.h"
#include "messages.h"
#include "platform/files/file.h"
#include "view/touchable_component.h"
