#pragma once

bool IsForPhoto(); // what is seen now, or a photo is being prepared
