// Precompiled headers for tests of code that uses screens.
#include "screens.h"
#include "tests.h"
