#pragma once

#include "collection/booklets/Booklet.h"
