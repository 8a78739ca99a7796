// Precompiled headers for code that uses messages.
#include "core.h"
#include "engine/context.h"
#include "qorbin/collections/hashtable.h"
#include "qorbin/events/gates.h"
#include "qorbin/log/tried.h"
#include "qorbin/properties.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/utimer.h"
