#include "app/constants/ContentConfigKeys.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/phases/BattlePhase.h"
#include "battle/hud/BattleHUD.h"
#include "battle/hud/playground/PlaygroundUI.h"
#include "battle/net/TurnCommands.h"
#include "content/DataHub.h"
#include "engine/core/Clock.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Random.h"
#include "engine/data/Json.h"
#include "engine/data/Letters.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/framework/UIHelper.h"

#include <array>

namespace {

using enum TurnAttackType;
using AbilityTypes = OrderedMap<std::string, TurnAttackType>;

/// Which abilities are listed
enum class PlaygroundFilter { All, Melee, Range };

struct Combo {
    Key key;
    std::array<TurnAttackType, 4> types;
    bool isCountered = false;
};
constexpr Combo combos[] = {{Key::C, {Range, Melee, Melee, Range}},
                            {Key::V, {Range, Melee, Melee, Support}},
                            {Key::B, {Range, Melee, Melee, Range}, true}};

constexpr std::string_view chimeras = "slime";

/// The catalogue may call a chimera's ability "slime-water-001", but its card is "slime-001".
std::string GetCardId(const std::string& id) {
    const std::vector<std::string_view> parts = Letters::Split(id, '-');
    if (!id.starts_with(chimeras) || parts.size() < 3) return id;
    return fmt::format("{}-{}", parts[0], parts[2]);
}

void ReadCatalogue(const char* key, AbilityTypes& types) {
    const auto text = DataHub::Get<DataHub::Text>(key);
    const Json catalogue = Json::Parse(text ? *text : "");
    for (const Json& row : catalogue.Items()) {
        const std::string& name = row["expectType"].Text();
        TurnAttackType type = Melee;
        if (name == "Support") type = Support;
        if (name == "Range") type = Range;
        types[GetCardId(row["id"].Text())] = type;
    }
}

/// A battle in which nothing is decided, so that developers can look at every ability. The right arrow plays
/// the next ability, the left one the previous one, and the down arrow repeats the last one. The up arrow
/// plays all of them in a row. C, V and B play combos.
class PlaygroundPhase final : public BattlePhase {
public:
    explicit PlaygroundPhase(BattleContext& context)
        : BattlePhase(context) {}

    void OnEnter() override;
    PlayerPhase OnUpdate() override;

private:
    void ListAbilities(PlaygroundFilter filter);
    void Choose(int index);
    void ReadKeys();

    /// Plays the ability at this index. An index below 0 counts from the end of the list.
    void PlayAbility(int index);
    void PlayCombo(const Combo& combo) const;
    /// Null if there's no such ability, or no fighter.
    std::shared_ptr<TurnData> MakeTurn(const std::string& ability) const;
    std::string PickAbility(TurnAttackType type) const;
    std::string FindFighterOfTeam(int team) const;

    AbilityTypes types;
    std::vector<std::string> abilities;
    int currentAbilityIdx = 0; ///< Index in `abilities` of the next one to be played
    Ref<PlaygroundUI> ui;
    bool isBusy = false;
    bool isAuto = false;
    float attackDelay = 0; ///< Seconds since the last attack, while all are played in a row
};

void PlaygroundPhase::OnEnter() {
    ReadCatalogue(ContentConfigKeys::Tags::AbilitiesVexoTimelineTag, types);
    ReadCatalogue(ContentConfigKeys::Tags::AbilitiesSlimeTimelineTag, types);

    ui = UIHelper::New<PlaygroundUI>("Battle/PlaygroundLite", context.hud.GetObject()->GetParent());
    ui->sequenceDropdown->onValueChanged.Add(this, &PlaygroundPhase::Choose);
    for (std::size_t i = 0; i < ui->filterToggles.size(); ++i) {
        ui->filterToggles[i]->onValueChanged.Add(this, [this, i](bool isOn) {
            if (isOn) ListAbilities(static_cast<PlaygroundFilter>(i));
        });
    }
    ListAbilities(PlaygroundFilter::All);
    BattleEventBus::AddListener(BattleEventId::OnTurnCommandEnd, this, [this] { isBusy = false; });
}

void PlaygroundPhase::ListAbilities(PlaygroundFilter filter) {
    abilities.clear();
    const TurnAttackType wantedType = filter == PlaygroundFilter::Melee ? Melee : Range;
    for (const auto& [id, type] : types) {
        const bool isWanted = filter == PlaygroundFilter::All || type == wantedType;
        if (isWanted && !id.starts_with(chimeras)) abilities.push_back(id);
    }
    ui->sequenceDropdown->SetOptions(abilities);
    ui->sequenceDropdown->SetValueSilently(0);
    Choose(0);
}

void PlaygroundPhase::Choose(int index) {
    currentAbilityIdx = index;
    ui->abilityNameText->SetText(abilities.empty() ? "" : abilities[static_cast<std::size_t>(index)]);
}

PlayerPhase PlaygroundPhase::OnUpdate() {
    ReadKeys();
    if (isAuto && !isBusy) {
        constexpr float pause = 0.5f;
        if (attackDelay < pause) {
            attackDelay += Clock::Delta(); // the time since the last attack
        } else {
            attackDelay = 0;
            PlayAbility(currentAbilityIdx);
        }
    }
    return PlayerPhase::Playground;
}

void PlaygroundPhase::ReadKeys() {
    const int lastAbility = currentAbilityIdx - 1; // currentAbilityIdx is the one to be played next
    if (Input::WasPressed(Key::Right)) {
        PlayAbility(currentAbilityIdx);
    } else if (Input::WasPressed(Key::Left)) {
        PlayAbility(lastAbility - 1);
    } else if (Input::WasPressed(Key::Down)) {
        PlayAbility(lastAbility);
    } else if (Input::WasPressed(Key::Up)) {
        isAuto = !isAuto;
    }
    for (const Combo& combo : combos) {
        if (Input::WasPressed(combo.key)) return PlayCombo(combo);
    }
}

void PlaygroundPhase::PlayAbility(int index) {
    if (isBusy || abilities.empty()) return;
    const int count = static_cast<int>(abilities.size());
    const int played = (index + count) % count; // continues at the other end of the list
    const std::shared_ptr<ITurnCommand> turn = MakeTurn(abilities[static_cast<std::size_t>(played)]);
    if (!turn) return;
    isBusy = true;
    BattleEventBus::Dispatch(BattleEventId::OnTurnCommandBegin, turn);
    ui->sequenceDropdown->SetValueSilently(played);
    Choose(played);
    currentAbilityIdx = (played + 1) % count;
}

void PlaygroundPhase::PlayCombo(const Combo& combo) const {
    const auto command = std::make_shared<TurnComboAttackCommand>();
    for (const TurnAttackType type : combo.types) {
        const auto turn = MakeTurn(PickAbility(type));
        if (!turn) return;
        turn->processId = static_cast<int>(command->attacks.size());
        command->attacks.push_back(turn);
    }
    command->attacks.back()->shouldCounter = combo.isCountered;
    BattleEventBus::Dispatch(BattleEventId::OnTurnCommandBegin, std::shared_ptr<ITurnCommand>(command));
}

std::shared_ptr<TurnData> PlaygroundPhase::MakeTurn(const std::string& ability) const {
    const TurnAttackType* type = types.Find(ability);
    if (!type || config.initFighters.empty()) return nullptr;
    auto turn = std::make_shared<TurnData>();
    turn->attackAbilityId = ability;
    turn->attackAbilityType = *type;
    turn->attackerId = FindFighterOfTeam(0);
    if (*type != Support) turn->defenderId = FindFighterOfTeam(1);
    turn->defenseAbilityId = "beast-mouth-04";
    *turn->GetHitDataAt(0) = {.shouldHit = true, .hitDamage = 1};
    return turn;
}

/// Picks a random ability of this type. Returns an empty string if there is none.
std::string PlaygroundPhase::PickAbility(TurnAttackType type) const {
    std::vector<std::string> found;
    for (const auto& [id, one] : types) {
        if (one == type) found.push_back(id);
    }
    if (found.empty()) return "";
    const int index = Random::Int(0, static_cast<int>(found.size())); // less than the size
    return found[static_cast<std::size_t>(index)];
}

/// Returns the last fighter of the team.
std::string PlaygroundPhase::FindFighterOfTeam(int team) const {
    std::string found = config.initFighters.front().id;
    for (const FighterInfo& fighter : config.initFighters) {
        if (fighter.teamIndex == team) found = fighter.id;
    }
    return found;
}

} // namespace

std::unique_ptr<BattlePhase> BattlePhase::CreatePlayground(BattleContext& context) {
    return std::make_unique<PlaygroundPhase>(context);
}
