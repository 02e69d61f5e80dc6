/*
 * Opens the card collection as a signed-in player and checks how the class dropdown and the search
 * field narrow it. Count gives the size of the whole list, while Seen reads the abilities from the
 * rows on screen.
 */
#include "roster/CardCollectionView.h"

#include "SignedIn.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/ui/Dropdown.h"
#include "roster/CardCell.h"
#include "ui/cards/NormalCard.h"
#include "ui/loading/EntryList.h"

namespace {

class CardCollectionViewTest : public SignedIn {
protected:
    CardCollectionViewTest() { Show(ViewNames::CardCollectionView); }

    static int Count() { return Find("cards")->GetComponent<EntryList>()->GetItemCount(); }
    /// The abilities of the visible cards.
    static std::vector<std::string> Seen() {
        // Lets a frame pass, so that the rows can follow a changed filter before they are read.
        Frame::Run(0.1);
        std::vector<std::string> ids;
        for (CardCell* cell : Find("cards")->GetComponent<EntryList>()->GetRows<CardCell>())
            ids.push_back(cell->GetComponentInChildren<NormalCard>()->GetAbilityCardInfo()->abilityId);
        return ids;
    }
};

TEST_F(CardCollectionViewTest, FiltersByClass) {
    const int all = Count();
    Find("classDropdown")->GetComponent<Dropdown>()->SetValue(1);
    EXPECT_THAT(Seen(), testing::Each(testing::StartsWith("beast-")));
    EXPECT_LT(Count(), all);
}

TEST_F(CardCollectionViewTest, SearchingIgnoresTheClassFilter) {
    // The first class is the beasts. Finding aquatic cards afterwards shows that the search looks
    // beyond the chosen class.
    Find("classDropdown")->GetComponent<Dropdown>()->SetValue(1);
    Tap("inputSearch");
    Type("foam PARTY");
    EXPECT_THAT(Seen(), testing::Contains(testing::StartsWith("aquatic-horn-")));
    Type("?!");
    EXPECT_EQ(Count(), 0);
    EXPECT_EQ(TextOf("message"), "No card has these words.");
}

} // namespace
