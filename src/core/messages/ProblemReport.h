// How a fault reaches the makers: only on the player's wish, and only where a host is set.
#pragma once

#include <memory>
#include <string>

class WebPost;

namespace ProblemReport {

bool HasHost();
// Without the folders of this computer and the names that the player has typed.
std::shared_ptr<WebPost> Send(const std::string& text);
void OpenPage(); // in the browser, for the player's own words

} // namespace ProblemReport
