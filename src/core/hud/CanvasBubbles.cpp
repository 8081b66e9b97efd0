#include "core/hud/CanvasBubbles.h"

#include "actions/Companions.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/Nameless.h"
#include "conversation/PartnerSearch.h"
#include "conversation/TalkView.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/controls/Controls.h"
#include "core/hud/Battles.h"
#include "core/menus/Menus.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr float kTail = 26, kMargin = 8, kNamePlate = 18, kGap = 5; // units
constexpr float kNameWidth = 230;                                   // the same, at most
constexpr float kCorner = 34;                                       // the same, free of the tail
constexpr float kOverHead = 0.3f;                                   // metres, to the partner's name
constexpr float kOverSeat = 0.7f, kOverBack = 0.45f, kSeatSeen = 12; // metres
constexpr float kPointsAside = 30;                                   // units
constexpr float kGlide = 0.08f;                                      // seconds
constexpr float kShoots = 20;                                        // metres, of invaders
constexpr float kFights = 6, kCrown = 0.2f, kShoulder = 0.3f;        // metres
constexpr float kGiant = 0.2f;   // of the picture: enough of it shows beside a bubble
constexpr float kLastWords = 2;  // seconds, while others fight on
constexpr float kLetters = 0.9f; // units for each point of the chosen size

// The arrow over the head is behind their bubble and their name, so it stands there, too.
std::string ChangeOfHeart(const CharacterStatus* who) {
    if (!who) return "";
    if (who->m_ParticleArrowUp) return " " + AsText(Icon::Heart) + AsText(Icon::Up);
    return who->m_ParticleArrowDown ? " " + AsText(Icon::Heart) + AsText(Icon::Down) : "";
}

void Fill(Bubble& bubble, const ChatHP_UI& chat) {
    const Settings& chosen = SettingManager::Chosen();
    const std::optional<float> life = chat.Life();
    bubble.speaker.text = Shortened(chat.NameText, bubble.speaker.ink.size, kNameWidth) +
                          ChangeOfHeart(chat.m_Character->Get<CharacterStatus>());
    bubble.line.text = Game::Instance().layers.WithKeys(chat.ChatText);
    bubble.line.ink.size = float(std::max(chosen.ChatSize, 1)) * kLetters;
    bubble.life.active = chosen.LifeBar && life && !System().controls->IsViewFree();
    bubble.life.value = life.value_or(0);
}

// The arrow points to it.
std::string SeatSign(Icon arrow) { return AsText(arrow) + " " + Localize::FindKey("seat.yours"); }

// The screen, in units.
Vec2 RoomInView() {
    const Vec2 pixels = Game::Instance().visibility.pixels;
    return pixels / PixelsPerUnit(pixels);
}

float Within(float at, float most) {
    return std::clamp(at, kMargin, std::max(most - kMargin, kMargin));
}

// How much of them it covers, in square units.
float Hidden(const Rect& own, const std::vector<Rect>& taken) {
    float area = 0;
    for (const Rect& other : taken) {
        const float width = std::min(own.max.x, other.max.x) - std::max(own.min.x, other.min.x),
                    height = std::min(own.max.y, other.max.y) - std::max(own.min.y, other.min.y);
        if (width > 0 && height > 0) area += width * height;
    }
    return area;
}

float AreaOf(const Rect& place) { return place.Size().x * place.Size().y; }

bool IsOn(const Rect& screen, const Rect& place) {
    return screen.Has(place.min) && screen.Has(place.max);
}

// The nearest place on the screen that covers least of the others; rather above than aside.
// Speakers walk about: it moves little, and goes back over the head only where there is room. Far
// away it stays no longer than it has to.
Rect FreePlace(const Rect& own, const Rect& last, const std::vector<Rect>& taken,
               const Rect& screen) {
    constexpr float kHides = 10; // a square unit, as units of way
    constexpr float kSpare = 20, kFar = 100;
    const auto fits = [&](const Rect& place, float spare) {
        return IsOn(screen, place) && Hidden(place.Grown(spare, spare), taken) == 0;
    };
    if (fits(own, kSpare)) return own;
    if (fits(last, 0) && Length(last.min - own.min) < kFar) return last;
    const Vec2 size = own.Size(), end = screen.max - size - Vec2{1, 1};
    std::vector<float> lefts = {own.min.x, screen.min.x, end.x};
    std::vector<float> tops = {own.min.y, screen.min.y, end.y};
    for (const Rect& other : taken) {
        lefts.insert(lefts.end(), {other.min.x - size.x - kGap, other.max.x + kGap});
        tops.insert(tops.end(), {other.min.y - size.y - kGap, other.max.y + kGap});
    }
    Rect best = own;
    float least = 1e9f;
    for (const float left : lefts)
        for (const float top : tops) {
            const Rect place = {{left, top}, Vec2{left, top} + size};
            if (!IsOn(screen, place)) continue;
            const Vec2 way = place.min - own.min;
            float cost = std::abs(way.x) * 2 + std::abs(way.y) * (way.y > 0 ? 3 : 1) +
                         Length(place.min - last.min);
            if (cost < least) cost += Hidden(place, taken) * kHides;
            if (cost < least) best = place, least = cost;
        }
    return best;
}

// Where the column of cards and keys at the right edge begins.
float LeftOfColumn(const std::vector<Rect>& inFront, float end) {
    constexpr float kEdge = 40;
    float left = end;
    for (const Rect& other : inFront)
        if (other.max.x > end - kEdge && other.min.x > end / 2) left = std::min(left, other.min.x);
    return left;
}

// Invaders have no head to go by. None: it is behind the camera.
std::optional<Rect> InPicture(const Object& invader, const Camera& camera, float scale) {
    Rect all{{1e9f, 1e9f}, {-1e9f, -1e9f}};
    for (const MeshRenderer* part : invader.GetAllBelow<MeshRenderer>()) {
        const Bounds hull = part->WorldBounds();
        for (int corner = 0; corner < 8; ++corner) {
            const Vec3 at = camera.ScreenPoint({corner & 1 ? hull.lo.x : hull.hi.x,
                                                corner & 2 ? hull.lo.y : hull.hi.y,
                                                corner & 4 ? hull.lo.z : hull.hi.z});
            if (at.z <= 0) return {};
            const Vec2 point = Vec2{at.x, at.y} / scale;
            all = {{std::min(all.min.x, point.x), std::min(all.min.y, point.y)},
                   {std::max(all.max.x, point.x), std::max(all.max.y, point.y)}};
        }
    }
    if (all.min.x > all.max.x) return {};
    return all;
}

// How whoever the player fights stands in the picture.
std::vector<Rect> FoesInView() {
    std::vector<Rect> all;
    const Camera* camera = Game::Instance().visibility.Main();
    const auto* battles = Battles::Instance();
    if (!camera || !battles) return all;
    const Vec2 pixels = Game::Instance().visibility.pixels;
    const float scale = PixelsPerUnit(pixels);
    for (const Ref<Object>& enemy : battles->EnemyObjs) {
        const auto* health = enemy && enemy->IsActive() ? enemy->Get<Health>() : nullptr;
        if (!health || !health->IsAlive() || enemy->Get<CharacterStatus>() ||
            Distance(enemy->Position(), System().cPos) > kShoots)
            continue;
        const std::optional<Rect> seen = InPicture(*enemy, *camera, scale);
        if (seen && AreaOf(*seen) < kGiant * AreaOf({{}, pixels / scale})) all.push_back(*seen);
    }
    for (const Object* foe : battles->Foes()) {
        const auto* status = foe->Get<CharacterStatus>();
        if (Distance(foe->Position(), System().cPos) > kFights || !status || !status->Headtrm)
            continue;
        const Vec3 head = status->Headtrm->Position(), aside = camera->object->Right() * kShoulder;
        const Vec3 feet = camera->ScreenPoint(foe->Position()),
                   crown = camera->ScreenPoint(head + Vec3{0, kCrown, 0}),
                   left = camera->ScreenPoint(head - aside),
                   right = camera->ScreenPoint(head + aside);
        if (feet.z <= 0 || crown.z <= 0) continue;
        all.push_back({Vec2{std::min(left.x, feet.x), crown.y} / scale,
                       Vec2{std::max(right.x, feet.x), feet.y} / scale});
    }
    return all;
}

// From chin to brow.
std::optional<Rect> FaceInView(const Object& who) {
    constexpr float kBrow = 0.12f, kChin = -0.1f, kCheek = 0.16f; // metres
    const auto* status = who.Get<CharacterStatus>();
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera || !status || !status->Headtrm) return {};
    const Vec3 head = status->Headtrm->Position(), aside = camera->object->Right() * kCheek;
    const Vec3 brow = camera->ScreenPoint(head - aside + Vec3{0, kBrow, 0}),
               chin = camera->ScreenPoint(head + aside + Vec3{0, kChin, 0});
    if (brow.z <= 0 || chin.z <= 0) return {};
    const float scale = PixelsPerUnit(Game::Instance().visibility.pixels);
    return Rect{Vec2{brow.x, brow.y} / scale, Vec2{chin.x, chin.y} / scale};
}

// Of whom the player talks to, and of all who stand together for a picture.
std::vector<Rect> FacesInView() {
    std::vector<const Object*> seen;
    if (const Object* partner = TalkView::Partner()) seen.push_back(partner);
    if (const Object* player = System().m_Character.Get();
        player && Game::Instance().layers.IsBeside()) {
        seen.push_back(player);
        for (const Object* companion : CompanionsOf(*player)) seen.push_back(companion);
    }
    std::vector<Rect> faces;
    for (const Object* each : seen)
        if (const std::optional<Rect> face = FaceInView(*each)) faces.push_back(*face);
    return faces;
}

// A sign on somebody's head would seem to be theirs.
bool IsBehindHead(Vec3 place, Vec3 eye) {
    constexpr float kHead = 0.3f; // metres, with half a sign
    const auto* school = StudentManager::Instance();
    const Vec3 way = place - eye;
    return school && std::ranges::any_of(school->Pupils(), [&](const Object* pupil) {
               const auto* status = pupil->IsActive() ? pupil->Get<CharacterStatus>() : nullptr;
               if (!status || !status->Headtrm || pupil == System().m_Character.Get()) return false;
               const Vec3 head = status->Headtrm->Position() - eye;
               const float along = Dot(head, way) / Dot(way, way);
               return along > 0 && along < 1 && Length(head - way * along) < kHead;
           });
}

// In a talk, others would seem to speak for the partner.
bool IsSilenced(const Object& speaker) {
    const Object* partner = TalkView::Partner();
    return System().menus->IsOpen() || (partner && partner != &speaker);
}

const Object* HeadOf(const Object& who) {
    if (const auto* status = who.Get<CharacterStatus>()) return status->Headtrm.Get();
    return who.Get<Animator>()->Bone(HumanBone::Head);
}

bool IsDown(const Object& speaker) {
    const auto* health = speaker.Get<Health>();
    return health && !health->IsAlive();
}

// What people say belongs into a photo, marks for the player do not.
bool IsPhotographed() {
    const Game& game = Game::Instance();
    return game.layers.isForPhoto || !game.visibility.photo.empty();
}

} // namespace

void CanvasBubbles::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Bubbles;
    canvas.isInPhotos = true;
    for (Ref<Bubble>& bubble : shown_) bubble = Named("bubble", canvas.Add<Bubble>(Vec2{}, "", ""));
    const auto addMark = [&](const char* name, const std::string& text, const Paint& paint) {
        Text& mark = Named(name, canvas.Add<Text>(Place{kTopLeft, {}, {kFit, kFit}, kBottom}, text,
                                                  Ink{theme.small, theme.white}));
        mark.backing = paint.bottom;
        return Ref(mark);
    };
    partner_.text = addMark("partner", "", theme.green);
    seat_.text = addMark("seat", SeatSign(Icon::Down), theme.blue);
}

void CanvasBubbles::LateFrame() {
    inFront_.clear(); // a photo shows none of it
    if (!IsPhotographed()) inFront_ = Game::Instance().layers.InFrontOf(Canvas());
    std::vector<Rect> taken = inFront_;
    const std::vector<Rect> faces = FacesInView(), foes = FoesInView();
    taken.insert(taken.end(), faces.begin(), faces.end());
    taken.insert(taken.end(), foes.begin(), foes.end());
    std::vector<Rect> shunned = foes; // without room beside them, nothing is shown
    const Layers& layers = Game::Instance().layers;
    if (layers.IsBeside() || (layers.IsWindowOpen() && !TalkView::IsOn()))
        shunned.insert(shunned.end(), inFront_.begin(), inFront_.end());
    ShowPartner(taken, !foes.empty());
    ShowSeat(taken);
    for (const bool wasShown : {true, false}) // what one reads is not pushed aside by what is new
        for (size_t i = shown_.size(); i-- > 0;) { // in the order in which they are given out
            if (shown_[i]->active != wasShown) continue;
            const ChatHP_UI& chat = System().bubbles->chatUI[i];
            std::optional<Vec2> tip = chat.Tip();
            if (tip && IsSilenced(*chat.m_Character)) tip.reset();
            const bool isInFight = tip && !foes.empty();
            if (isInFight && chat.Age() > kLastWords && IsDown(*chat.m_Character)) tip.reset();
            if (tip) {
                Fill(*shown_[i], chat);
                if (const std::optional<Rect> face = FaceInView(*chat.m_Character))
                    taken.push_back(*face);
                Put(i, *tip, taken);
            }
            if (tip && Hidden(taken.back(), shunned) > 0) {
                taken.pop_back();
                tip.reset();
            }
            shown_[i]->active = bool(tip);
        }
}

// Whom the talk button is for. Nobody looks for a talk in a fight.
void CanvasBubbles::ShowPartner(std::vector<Rect>& taken, bool isInFight) {
    const Object* partner =
        !isInFight && System().controls->IsShown("Talk") ? PartnerSearch::WhoCanTalk() : nullptr;
    const Object* head = partner ? HeadOf(*partner) : nullptr;
    partner_.text->active = head;
    if (!head) return;
    const auto* status = partner->Get<CharacterStatus>();
    const Layers& layers = Game::Instance().layers;
    const bool hasKey = layers.device != Device::Touch; // else it looks like something to click
    partner_.text->text = (hasKey ? layers.WithKeys("{Talk}") : AsText(Icon::Talk)) + " " +
                          (status ? Localize::GetName(*status) : partner->Get<Nameless>()->Name()) +
                          ChangeOfHeart(status);
    Pin(partner_, head->Position() + Vec3{0, kOverHead, 0}, RoomInView().x, taken);
    if (const std::optional<Rect> face = FaceInView(*partner)) taken.push_back(*face);
}

// One's own in class, for whoever comes in.
void CanvasBubbles::ShowSeat(std::vector<Rect>& taken) {
    const CharacterStatus* player = System().m_CharacterStatus.Get();
    const SitObject* seat = player ? player->MySeat.Get() : nullptr;
    const Camera* camera = Game::Instance().visibility.Main();
    seat_.text->active = false;
    const Controls& controls = *System().controls;
    if (!seat || !camera || controls.IsViewFree() || !controls.IsShown("Vertical")) return;
    if (!seat->CanSit()) return;
    const Vec3 eye = camera->object->Position();
    const Vec3 place = seat->object->Position(), way = place + Vec3{0, kOverSeat, 0} - eye;
    const float far = Length(way);
    seat_.text->active =
        far < kSeatSeen && !Game::Instance().physics.Raycast(eye, way / far, far,
                                                             {.mask = Layer::Bit(Layer::Default)});
    const Vec3 sign = place + Vec3{0, kOverBack, 0}; // low: others are behind
    seat_.text->active = seat_.text->active && !IsBehindHead(sign, eye);
    if (!seat_.text->active) return;
    const float aside = Pin(seat_, sign, LeftOfColumn(inFront_, RoomInView().x), taken);
    seat_.text->text = SeatSign(aside < -kPointsAside  ? Icon::Next
                                : aside > kPointsAside ? Icon::Back
                                                       : Icon::Down);
}

// Whole, left of `right` and clear of the others, wherever they stand. How far aside that is from
// its place.
float CanvasBubbles::Pin(Mark& mark, Vec3 place, float right, std::vector<Rect>& taken) {
    Text& text = *mark.text;
    const Camera* camera = Game::Instance().visibility.Main();
    const Vec3 at = camera ? camera->ScreenPoint(place) : Vec3{0, 0, -1};
    text.active = at.z > 0;
    text.opacity = IsPhotographed() ? 0 : 1;
    if (!text.active || IsPhotographed()) return 0;
    const Vec2 room = RoomInView(), size = text.SizeIn(room),
               foot = Vec2{at.x, at.y} / PixelsPerUnit(Game::Instance().visibility.pixels);
    const Vec2 corner = foot - Vec2{size.x / 2, size.y};
    const Rect own = Rect{corner, corner + size}.Grown(18, 12); // with its backing
    const Rect screen = Rect{{}, {right, room.y}}.Grown(-kMargin, -kMargin);
    const Rect free = FreePlace(own, own.Moved(mark.shift), taken, screen);
    mark.shift = free.min - own.min;
    text.place.offset = {foot.x + mark.shift.x, -foot.y - mark.shift.y};
    taken.push_back(free);
    return mark.shift.x;
}

// Over the tip, but whole on the screen and clear of the others.
void CanvasBubbles::Put(size_t index, Vec2 tip, std::vector<Rect>& taken) {
    Bubble& bubble = *shown_[index];
    const Vec2 pixels = Game::Instance().visibility.pixels;
    const float scale = PixelsPerUnit(pixels);
    const Vec2 room = pixels / scale, size = bubble.SizeIn(room) + Vec2{0, kNamePlate};
    const Vec2 over = tip / scale - Vec2{size.x / 2, size.y + kTail};
    const Vec2 corner = {Within(over.x, room.x - size.x), Within(over.y, room.y - size.y)};
    const Rect own = {corner, corner + size}, screen = Rect{{}, room}.Grown(-4, -4);
    Vec2& shift = shifts_[index];
    const bool isAtOnce = !bubble.active || IsPhotographed();
    if (isAtOnce) shift = {};
    const Rect free = FreePlace(own, own.Moved(shift), taken, screen);
    taken.push_back(free);
    const float share = isAtOnce ? 1 : Covered(Game::Instance().time.RealDelta, kGlide);
    const Vec2 goal = free.min - corner;
    shift = shift + (goal - shift) * share;
    if (Hidden(own.Moved(shift), inFront_) > 0) shift = goal; // it does not glide below a card
    const Rect now = own.Moved(shift);
    bubble.place.offset = {now.Center().x, room.y - now.max.y};
    // Beside the speaker, it would seem to be of whoever stands below its middle.
    const float reach = std::max(size.x / 2 - kCorner, 0.f);
    bubble.aside = std::clamp(tip.x / scale - now.Center().x, -reach, reach);
}
