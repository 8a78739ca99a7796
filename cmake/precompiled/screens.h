// The same for the code that knows of screens. A change to one of these compiles all of that code anew.
#include "core.h"
#include "domain/context/context.h"
#include "domain/money/stats_money.h"
#include "qorbin/log/utils.h"
#include "view/touchable_component.h"
