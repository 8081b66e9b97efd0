/*
 * Builds the web address for reports from the chosen host and posts a text there, or opens the
 * same address in the browser. Send cleans the text of folders and typed names first. It does not
 * ask HasHost itself, so the caller has to.
 */
#include "core/messages/ProblemReport.h"

#include "characters/CharacterStatus.h"
#include "core/Version.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/web/Web.h"
#include "math/Words.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

#include <cstdlib>

namespace {

std::string Address() {
    Form query = {{"gname", "tsubame-town"}, {"ver", kVersion}, {"free", "free"}};
    if (!Localize::IsJapanese()) query.emplace_back("lang", "eng");
    return "https://" + SettingManager::Chosen().ReportHost + "/report?" + Encoded(query);
}

// Of every path only the file's name stays.
std::string WithoutFolders(std::string text) {
    constexpr std::string_view kAround = " \t\n\"'()[]=";
    // The home folder may have blanks in its name.
    if (const char* home = std::getenv("HOME"); home && std::string_view(home).size() > 1)
        text = Replaced(text, home, "/~");
    // A slash begins a path only at the start of the text or after one of kAround, so "and/or"
    // stays whole. In "open /usr/lib/a.so failed" everything from the first slash to the last one
    // before the next blank goes, which leaves "open a.so failed".
    for (size_t at = 0; (at = text.find('/', at)) != text.npos; ++at) {
        if (at > 0 && kAround.find(text[at - 1]) == kAround.npos) continue;
        const size_t last = text.rfind('/', text.find_first_of(kAround, at));
        if (last > at) text.erase(at, last + 1 - at);
    }
    return text;
}

std::string WithoutTypedNames(std::string text) {
    for (const auto* person : Game::Instance().world.FindAll<CharacterStatus>(Among::All))
        if (person->NameChange)
            text = Replaced(text, person->Name, "#" + std::to_string(person->ID));
    return text;
}

} // namespace

bool ProblemReport::HasHost() {
    const std::string& host = SettingManager::Chosen().ReportHost;
    return !host.empty() && IsHostName(host);
}

std::shared_ptr<WebPost> ProblemReport::Send(const std::string& text) {
    // Folders go first: if a typed name also occurs in the home folder's path, replacing it
    // earlier would keep that path from being recognised.
    const Form form = {{"kaki", WithoutTypedNames(WithoutFolders(text))}};
    return std::make_shared<WebPost>(Address() + "&w=1", form);
}

void ProblemReport::OpenPage() {
    if (HasHost()) OpenInBrowser(Address());
}
