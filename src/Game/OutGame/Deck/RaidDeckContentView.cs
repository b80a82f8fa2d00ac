using Ostra.Stores;

namespace Ostra.OutGame.Deck;

/// <summary>A team for a raid, with its own rank and the event bonus of its couriers.</summary>
public sealed class RaidDeckContentView : DeckContentView
{
    Node _bonus = null!;
    Text _bonusValueText = null!;
    TeamRankView _teamRankView = null!;
    Image _deckNameBg = null!;

    protected override (EventKind Kind, int Id) Event => TeamDeckStore.Instance.Event;

    public override void SetData(DeckPage page, Action? onTap)
    {
        base.SetData(page, onTap);
        var bonus = page.Slots.Sum(slot => slot.Character.Growth?.ExtraCount ?? 0);
        _bonus.Active = bonus > 0;
        _bonusValueText.Value = TextFormat.Percent($"+{bonus}");
        _teamRankView.ShowCurrentDeckRank(TeamDeckStore.MakeRankDto(page.Slots.Sum(slot => slot.Power)));
    }

    protected override void SetDeckName(int deckId)
    {
        _deckName.Value = CommonTexts.GetText($"raid_team_name_{deckId}");
        _deckNameBg.Sprite = ResourceLoader.LoadTeamDeckHeader(deckId);
    }
}
