/*
 * Shows and hides a character's renderers and jet pack, and makes the character say the typed line
 * or drop it. Visibility is not stored here but read back from the renderers, so the answer holds
 * whoever changed them. The line comes from the settings.
 */
#include "editor/camera/Shown.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/OwnParts.h"
#include "kit/figures/BodyRenderer.h"
#include "math/Words.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "vehicles/flight/JetPackOpenClose.h"

namespace {

// Pack and fire.
std::vector<MeshRenderer*> JetpackOf(const Object& chara) {
    // The search starts at the parent of the pack's object, so it also takes in what hangs beside
    // the pack.
    const auto* pack = OwnPart<JetPackOpenClose>(chara);
    return pack ? pack->object->Parent()->GetAllBelow<MeshRenderer>(Among::All)
                : std::vector<MeshRenderer*>();
}

} // namespace

// What somebody is given while hidden can be seen, and says nothing about the person.
bool IsCharaVisible(const Object& chara) {
    const auto* status = chara.Get<CharacterStatus>();
    // One body renderer answers for the whole figure; the later searches serve figures without
    // that body, and with no renderer at all the answer is no.
    if (status && status->m_SkinnedMeshBody) return status->m_SkinnedMeshBody->IsEnabled();
    const MeshRenderer* body = chara.GetBelow<BodyRenderer>();
    if (!body) body = chara.GetBelow<MeshRenderer>(); // an animal's
    return body && body->IsEnabled();
}

void VisibleChara(const Object& chara, bool visible) {
    for (MeshRenderer* renderer : OwnParts<MeshRenderer>(chara, Among::Active))
        renderer->SetEnabled(visible);
    JetpackVisibleONOFF(chara, visible);
}

bool HasJetpack(const Object& chara) { return !JetpackOf(chara).empty(); }

bool IsJetpackVisible(const Object& chara) {
    // One enabled renderer is enough. Without a pack the answer is no.
    return std::ranges::any_of(JetpackOf(chara), &MeshRenderer::IsEnabled);
}

void JetpackVisibleONOFF(const Object& chara, bool bl) {
    for (MeshRenderer* renderer : JetpackOf(chara)) renderer->SetEnabled(bl);
}

void AskForLine() {
    if (IsBlank(SettingManager::Chosen().CharaEditChatStr))
        CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("edit.say.none"), 3);
}

void SetCharaEditChat(Object& chara, float distance) {
    const std::string& line = SettingManager::Chosen().CharaEditChatStr;
    auto* voice = chara.Get<ChatEvent>();
    // Blank text, or a character without a ChatEvent, ends what was being said instead of starting
    // something new.
    if (IsBlank(line) || !voice) return ResetCharaEdit(chara);
    voice->SayTyped(Localize::AsPlainText(line), distance);
}

void ShowAgain(const Object& chara) {
    if (!IsCharaVisible(chara)) VisibleChara(chara, true);
    // Without a pack this is also entered, but the list of renderers is empty and nothing happens.
    if (!IsJetpackVisible(chara)) JetpackVisibleONOFF(chara, true);
}

// At once, also while time stands still.
void ResetCharaEdit(const Object& chara) {
    // The list holds the bubbles of other characters too, so only those that belong to this one
    // are ended.
    for (ChatHP_UI& bubble : System().bubbles->chatUI)
        if (bubble.m_Character == &chara) bubble.ChatVisibleTime = 0;
    if (auto* voice = chara.Get<ChatEvent>()) voice->TakeBack();
}
