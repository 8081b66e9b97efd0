// How the chosen thing looks: its colour, what it is made of, and the words on it. The panel stands
// over the left edge, so that another thing can be chosen on the right meanwhile.
#pragma once

#include "core/canvas/CanvasOf.h"

class PaintPanel : public CanvasOf<PaintPanel> {
public:
    void Enabled() override;
    void Frame() override; // follows the choice

private:
    enum class Page { Words, Color, Material, Texture };

    void Build(ui::Canvas& canvas) override;
    void AddPages(ui::Widget& to);
    void AddColor(ui::Widget& to) const;
    void AddMaterials(ui::Widget& to) const;
    void AddTexture(ui::Widget& to);
    void AddWords(ui::Widget& to) const;
    bool Has(Page page) const;
    bool IsCovered() const;

    Ref<Object> item_; // none: nothing is chosen
    Page page_ = Page::Color;
    bool bigSteps_ = false; // of textures
};
