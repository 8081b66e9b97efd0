// The way out of the town.
#pragma once

void BackToTitle(); // stops the town at once, and fades to the title
