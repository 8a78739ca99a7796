// Precompiled headers for tests.
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core.h"
