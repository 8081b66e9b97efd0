#include "engine/render/Overlay.h"

#include "engine/render/Border.h"
#include "engine/render/Fonts.h"
#include "engine/render/Picture.h"
#include "engine/ui/Layers.h"

#include <filagui/ImGuiHelper.h>
#include <filament/Engine.h>
#include <filament/Texture.h>
#include <filament/View.h>
#include <filament/Viewport.h>

#include <imgui.h>
#include <utility>

using filament::Texture;

struct Overlay::Parts {
    filament::Engine& engine;
    Textures& textures;
    const std::string letters;
    const std::filesystem::path font = FindFont();
    filament::View* view = engine.createView();
    // Owns the context of Dear ImGui.
    std::unique_ptr<filagui::ImGuiHelper> gui = std::make_unique<filagui::ImGuiHelper>(
        &engine, view, utils::Path(), ImGui::CreateContext());
    Texture* atlas = nullptr;
    float scale = 0; // that the letters were made for
};

Overlay::Overlay(filament::Engine& engine, Textures& textures, std::string letters, Vec2 size)
    : parts_(new Parts{engine, textures, std::move(letters)}) {
    if (parts_->font.empty())
        throw NoPicture("No font with Japanese letters was found. Please install the package "
                        "fonts-rocknroll or fonts-noto-cjk.");
    ImGui::GetIO().IniFilename = nullptr;
    // The helper's own letters are still on their way to the graphics card; ours take their place.
    engine.flushAndWait();
    LoadLetters(ui::PixelsPerUnit(size));
}

Overlay::~Overlay() {
    parts_->gui.reset();
    parts_->engine.destroy(parts_->atlas);
    parts_->engine.destroy(parts_->view);
}

filament::View& Overlay::View() const { return *parts_->view; }

void Overlay::LoadLetters(float scale) {
    parts_->scale = scale;
    ui::LoadFonts(parts_->font.c_str(), scale, parts_->letters);
    unsigned char* pixels = nullptr;
    int width = 0, height = 0;
    ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
    atlas.GetTexDataAsAlpha8(&pixels, &width, &height);
    parts_->engine.destroy(parts_->atlas);
    using enum Texture::Swizzle;
    parts_->atlas = Texture::Builder()
                        .width(uint32_t(width))
                        .height(uint32_t(height))
                        .levels(1)
                        .format(Texture::InternalFormat::R8)
                        .swizzle(SUBSTITUTE_ONE, SUBSTITUTE_ONE, SUBSTITUTE_ONE, CHANNEL_0)
                        .build(parts_->engine);
    parts_->atlas->setImage(
        parts_->engine, 0,
        HandOver<Texture::PixelBufferDescriptor>(std::vector(pixels, pixels + width * height),
                                                 Texture::Format::R, Texture::Type::UBYTE));
    // Without an id of their own, letters would show the picture that was drawn before them.
    atlas.SetTexID(parts_->atlas);
    atlas.ClearTexData(); // the graphics card has it
}

void Overlay::Advance(ui::Layers& layers, int width, int height) {
    const Vec2 pixels{float(width), float(height)};
    if (const float scale = ui::PixelsPerUnit(pixels); scale != parts_->scale) {
        LoadLetters(scale);
        layers.Update(0); // its texts were measured with other letters
    }
    parts_->view->setViewport({0, 0, uint32_t(width), uint32_t(height)});
    parts_->gui->setDisplaySize(width, height);
    ImGui::GetIO().DeltaTime = 1 / 60.f; // nothing in the interface goes by it
    ImGui::NewFrame();
    layers.Draw();
    ImGui::Render();
    ShowTextures();
    parts_->gui->processImGuiCommands(ImGui::GetDrawData(), ImGui::GetIO());
}

// The interface names pictures in memory; Filament wants its own.
void Overlay::ShowTextures() {
    ImDrawData& all = *ImGui::GetDrawData();
    for (int i = 0; i < all.CmdListsCount; ++i)
        for (ImDrawCmd& command : all.CmdLists[i]->CmdBuffer) {
            if (command.TextureId == parts_->atlas) continue;
            const auto* picture = static_cast<const TextureData*>(command.TextureId);
            command.TextureId = parts_->textures.Of(picture ? picture->shared_from_this() : nullptr,
                                                    Textures::For::Screen);
        }
}
