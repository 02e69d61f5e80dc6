/*
 * Assembles a fighter from a path: a root object with the behaviour and the collider, a child
 * "figure" with the skeleton, and bone followers next to it for the HP bar and the marks.
 * Creatures are also enlarged and equipped with accessories, while chimeras are used as they are.
 * If the looks have no asset, a placeholder with the same components on its root is returned
 * instead.
 */
#include "battle/presentation/FighterProvider.h"

#include "battle/presentation/CommonFighterFigure.h"
#include "battle/presentation/DebugGameObject.h"
#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/FighterFigureMovement.h"
#include "battle/presentation/FigureOutliner.h"
#include "battle/presentation/SpineFigureController.h"
#include "battle/presentation/hp/BuffRow.h"
#include "engine/core/Layout.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/BoneFollower.h"
#include "engine/stage/Collider.h"
#include "engine/stage/SkeletonRenderer.h"
#include "mixer/AccessoryController.h"
#include "mixer/AutoBlendAnimController.h"
#include "mixer/MysticIdController.h"
#include "ui/figures/FighterLooks.h"

#include <algorithm>

namespace {

constexpr float CreatureScale = 1.2f;
constexpr float CreatureHpHeight = 0.7f;

/// The area in which a pointer hits a fighter.
struct Body {
    Vec2 offset;
    Vec2 size;
};
constexpr Body CreatureBody = {{0, 0.8f}, {1.4f, 2}};
constexpr Body SmallBody = {{0, 0.5f}, {1.2f, 1.2f}};
struct ChimeraBody {
    std::string_view name;
    Body body;
};
constexpr ChimeraBody ChimeraBodies[] = {
    {"slime-s2", {{0, 0.75f}, {1.4f, 1.6f}}}, {"slime-s9", {{0, 0.75f}, {1.4f, 1.6f}}},
    {"slime-s3", {{0, 0.8f}, {2, 2.1f}}},     {"slime-s10", {{0, 0.8f}, {2, 2.1f}}},
    {"slime-s4", {{0, 0.7f}, {1.4f, 1.7f}}},  {"slime-s11", {{0, 0.7f}, {1.4f, 1.7f}}},
    {"slime-s6", {{0, 1.4f}, {2.5f, 3.1f}}},  {"slime-s12", {{0, 1.4f}, {2.5f, 3.1f}}},
    {"slime-s7", {{0, 1.4f}, {1.8f, 3.5f}}},  {"slime-s13", {{0, 1.4f}, {1.8f, 3.5f}}},
    {"slime-s14", {{0, 1.4f}, {1.8f, 3.5f}}},
};

// A creature gets CreatureBody whatever its id. A chimera's whole id is compared with the table:
// "slime-s6" gets the size 2.5 by 3.1, while "slime-s5" isn't listed and gets SmallBody, 1.2 by
// 1.2.
Body FindBody(const FighterLooks& looks) {
    if (!looks.isChimera) return CreatureBody;
    const auto* found = std::ranges::find(ChimeraBodies, looks.id, &ChimeraBody::name);
    return found == std::end(ChimeraBodies) ? SmallBody : found->body;
}

SkeletonRenderer* AddFigure(SceneObject* root, const FighterLooks& looks) {
    auto* figure = SceneObject::Create("figure", root)->AddComponent<SkeletonRenderer>();
    figure->asset = looks.asset;
    figure->Initialize();
    figure->SetSortingLayer("Object");
    return figure;
}

void SetUpCreature(SceneObject* figure, const FighterLooks& looks) {
    // Only the figure is enlarged. The root keeps its scale, and so do the collider and the
    // followers next to the figure.
    figure->GetTransform()->SetLocalScale({CreatureScale, CreatureScale});
    figure->AddComponent<AutoBlendAnimController>();
    const bool isMystic = looks.combo.At("body").find("-mystic-") != std::string::npos;
    if (isMystic) {
        auto* numbers = figure->AddComponent<MysticIdController>();
        numbers->Init(looks.combo.At("body-class"), Vexo2dBuilder::PadId(looks.id));
    }
    auto* accessories = SceneObject::Create("accessory", figure)->AddComponent<AccessoryController>();
    accessories->Init(looks.asset->data->scale);
    // Accessories are stored the other way round from the body: their name is the key, and the
    // value is the word "accessory". That's how one map can hold several of them.
    for (const auto& [name, kind] : looks.combo)
        if (kind == "accessory") accessories->Equip(name);
}

BoneFollower* AddFollower(SceneObject* root, const char* name, SkeletonRenderer* figure, const char* bone) {
    auto* follower = SceneObject::Create(name, root)->AddComponent<BoneFollower>();
    follower->figure = figure;
    follower->bone = bone;
    return follower;
}

// Returns null if the layout is missing. The fighter is then created without a bar.
SceneObject* AddHpSprite(SceneObject* parent, float height) {
    const auto layout = Layout::Get("views/Components/VexoHpSprite");
    if (!layout) return nullptr;
    SceneObject* sprite = layout->Create(parent);
    sprite->GetTransform()->SetLocalPosition({0, height});
    return sprite;
}

// The height is relative to the bone follower. A creature's bar goes down from 0.7 to 0.45 above
// the bone, and a chimera's from 0 to 0.25 below it.
void LowerHpSprite(const SceneObject& sprite, float height) {
    sprite.GetTransform()->SetLocalPosition({0, height - 0.25f}); // the shield is higher than the bar
    if (auto* buffs = sprite.GetComponentInChildren<BuffRow>(true))
        buffs->GetTransform()->SetLocalPosition({0, -0.45f});
}

// Real fighters and placeholders share these, so code that looks for one of the components finds
// it on both.
void AddFighterComponents(SceneObject* root) {
    root->tag = "Fighter";
    root->AddComponent<FighterFigureMovement>();
    root->AddComponent<CommonFighterFigure>();
    root->AddComponent<FighterEffect>();
}

/// Adds the HP bar above the head. If the head goes down for a moment, the bar stays where it is.
void AddHealth(SceneObject* root, SkeletonRenderer* figure, bool isChimera) {
    const char* const headBone = isChimera ? "@hp-bar" : "horn";
    const float heightOverHead = isChimera ? 0 : CreatureHpHeight;
    BoneFollower* follower = AddFollower(root, "HPBoneFollower", figure, headBone);
    follower->followsRotation = false;
    SceneObject* hpSprite = AddHpSprite(follower->GetObject(), heightOverHead);
    const auto head = figure->GetSkeleton().FindPosition(headBone);
    // Without the bone, the bar still exists, but its follower gets no lower limit, and
    // FighterEffect keeps its default barHeight.
    if (!head) return;
    constexpr float breath = 0.15f;
    // The conversion includes CreatureScale. It's done before the caller places the fighter.
    const float headHeight = figure->GetTransform()->ToWorld(*head).y;
    follower->lowest = headHeight - breath; // follows the head's breathing, but no somersault
    const float barHeight = headHeight + heightOverHead;
    // Tall figures reach up to the players' panels, so their HP bar and buffs are shown in front of the head.
    constexpr float panelHeight = 2.8f;
    // With the bone at 2.2, a creature's bar would be at 2.9. That's tall, so barHeight becomes
    // 2.3 and the bar is lowered. With the bone at 2, the bar stays at 2.7.
    const bool isTall = barHeight >= panelHeight;
    root->GetComponent<FighterEffect>()->barHeight = isTall ? panelHeight - 0.5f : barHeight;
    if (isTall && hpSprite) LowerHpSprite(*hpSprite, heightOverHead);
}

/// Creates a substitute for a figure that can't be loaded, so that players can still follow the battle.
SceneObject* MakePlaceholder(const std::string& id) {
    SceneObject* root = DebugGameObject::Create(id);
    AddFighterComponents(root);
    // There's no skeleton whose bone the bar could follow, so it's attached to the root at a fixed
    // height of 1.2.
    AddHpSprite(root, CreatureHpHeight + 0.5f);
    return root;
}

} // namespace

SceneObject* FighterProvider::Provide(const std::string& path) const {
    const FighterLooks looks = FighterLooks::FromPath(path);
    if (!looks.asset) return MakePlaceholder(looks.id);

    SceneObject* root = SceneObject::CreateDetached(looks.id, false);
    SkeletonRenderer* figure = AddFigure(root, looks);
    figure->GetObject()->AddComponent<SpineFigureController>();
    figure->GetObject()->AddComponent<FigureOutliner>();
    if (!looks.isChimera) SetUpCreature(figure->GetObject(), looks);
    AddFighterComponents(root);
    // Has to come after SetUpCreature, whose scale affects the height of the head, and after
    // AddFighterComponents, whose FighterEffect receives the height of the bar.
    AddHealth(root, figure, looks.isChimera);
    // FighterMarks looks for this object by its name, and attaches the soul to it as well as the
    // last stand.
    if (!looks.isChimera) AddFollower(root, "LastStandBoneFollower", figure, "body");

    auto* collider = root->AddComponent<Collider>();
    const Body body = FindBody(looks);
    collider->shape = Collider::Shape::Capsule;
    collider->offset = body.offset;
    collider->size = body.size;
    return root;
}
