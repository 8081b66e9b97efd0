/*
 * Makes templates out of the effect recipes and hands them to the ParticleManager. RegisterEffects
 * stores a builder for each recipe under its path, and Build later puts particles, picture, ending
 * and sound on an object. AddParticleManager looks the templates up by those paths, so
 * RegisterEffects must have run before it.
 */
#include "scenes/Effects.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/render/TextureData.h"
#include "scenes/EffectRecipes.h"
#include "scenes/Fireworks.h"
#include "world/effects/ClearOfRoof.h"
#include "world/effects/EffectAnime.h"
#include "world/effects/ParticleKiller.h"
#include "world/effects/ParticleManager.h"
#include "world/effects/ParticleRemoverOnActiveFalse.h"
#include "world/movers/FollowTarget.h"

namespace {

using M = ParticleManager;

// Pairs a field of the manager with the name of a recipe. The two may differ: the field Dust takes
// "Debris", while the recipe called "Dust" is another one.
constexpr std::pair<Ref<Object> M::*, const char*> kTemplates[] = {
    {&M::Heart, "Heart"},
    {&M::Anger, "Anger"},
    {&M::Fun, "Fun"},
    {&M::ArrowUp, "ArrowUp"},
    {&M::ArrowDown, "ArrowDown"},
    {&M::MarkFaceSmile, "MarkFaceSmile"},
    {&M::MarkFaceAngry, "MarkFaceAngry"},
    {&M::ZZZ, "ZZZ"},
    {&M::Fire, "Fire"},
    {&M::Yuge, "Yuge"},
    {&M::YugeFuro, "YugeFuro"},
    {&M::CarSmoke, "CarSmoke"},
    {&M::EffectCharm, "Charm"},
    {&M::ExplosiveShare, "Explosion"},
    {&M::AttackSpark, "AttackSpark"},
    {&M::AttackSparkStar, "AttackSparkStar"},
    {&M::SparkSmoke1, "SparkSmoke"},
    {&M::Decal, "Decal"},
    {&M::DecalSyuriken, "DecalSyuriken"},
    {&M::Dust, "Debris"},
    {&M::Smoke, "Smoke"},
    {&M::SphereEffect, "Sphere"},
    {&M::SphereEffectReverse, "SphereReverse"},
    {&M::SphereEffectReverseShort, "SphereReverseShort"},
};

std::shared_ptr<TextureData> PictureOf(art::Mark mark) {
    auto picture = std::make_shared<TextureData>();
    picture->width = picture->height = art::kMarkPixels;
    picture->rgba = art::PaintMark(mark);
    return picture;
}

// Never matches none of these, so such an effect gets nothing that would remove it.
void AddEnd(Object& effect, EffectRecipe::End end) {
    using enum EffectRecipe::End;
    if (end == PlayedOut) effect.Add<ParticleKiller>();
    if (end == WithWearer) effect.Add<ParticleRemoverOnActiveFalse>();
    if (end == Risen) effect.Add<EffectAnime>();
}

void Build(Object& effect, const EffectRecipe& recipe) {
    // The first part finds no system on the effect and goes there; each later one gets a child.
    // WaterSplash, with three parts, has two children.
    for (const ParticleRecipe& part : recipe.parts)
        AddParticles(effect.Get<ParticleSystem>() ? effect.AddChild("Part") : effect, part);
    // Needs at least one part, as the picture goes to the system on the effect itself.
    if (recipe.mark) effect.Get<ParticleSystem>()->Sprite = PictureOf(*recipe.mark);
    AddEnd(effect, recipe.end);
    if (recipe.isOverHead) effect.Add<ClearOfRoof>();
    if (recipe.followsView) effect.Add<FollowTarget>();
    if (!recipe.sound) return;
    effect.Add<AudioSource>([&](AudioSource& sound) {
        sound.Clip = recipe.sound;
        sound.Loop = sound.PlayOnEnable = true;
        sound.Volume = 0.6f, sound.Near = 3, sound.Far = 24;
    });
}

Object& Template(const std::string& name) {
    return *Ref(Game::Instance().resources.Find("Effect/" + name));
}

} // namespace

void RegisterEffects(Resources& resources) {
    // Each builder keeps its own copy of the recipe, since this list is gone after the loop.
    for (const EffectRecipe& recipe : EffectRecipes())
        resources.Register(recipe.name.starts_with("Particle/") ? recipe.name
                                                                : "Effect/" + recipe.name,
                           [recipe](Object& root) { Build(root, recipe); });
    RegisterFireworks(resources);
}

void AddParticleManager(Object& centre) {
    World& world = Game::Instance().world;
    auto& effects = centre.Add<ParticleManager>();
    for (const auto& [field, name] : kTemplates) effects.*field = Template(name);
    // Shower and the splash are copies of the manager's own, below the centre, where the fields
    // above refer to templates. The shower starts switched off.
    effects.Shower = world.Copy(Template("Shower"), {.parent = &centre});
    effects.Shower->SetActive(false);
    effects.WaterSplashShare =
        world.Copy(Template("WaterSplash"), {.parent = &centre}).Get<ParticleSystem>();
}
