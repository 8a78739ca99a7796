// The same for the tests of that code.
#include "screens.h"
#include "tests.h"
