// The centre with all that it shows, and a camera behind the player.
#pragma once

#include "core/hud/Hud.h"
#include "engine/render/Camera.h"
#include "engine/ui/Panels.h"
#include "game/Centre.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

class HudTest : public CentreTest {
protected:
    HudTest() {
        Localize::Instance()->CurrentLanguage = "English";
        AddHud(game.world.Add("Canvases"));
        game.world.Add("Camera", {0, 0, -3}).Add<Camera>();
        Frames(1);
    }

    // Empty while the player cannot see it.
    std::string Read(std::string_view name) const {
        const auto* text = game.layers.Find<ui::Text>(name);
        return text && text->IsReachable() ? text->text : "";
    }
    CharacterStatus& AddPerson(int id, Vec3 at = {}) {
        return game.world.Add("Somebody", at).Add<CharacterStatus>([&](auto& who) { who.ID = id; });
    }

    Settings& settings = *SettingManager::Instance();
};
