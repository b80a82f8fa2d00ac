
namespace Ostra.InGame.View;

/// <summary>Shows the leader of the team that takes over, with the team's rank and power.</summary>
public sealed class RaidChangeTeamCutInView : StandCharacterScreenEffectView
{
    const float CountSeconds = .4f;

    Image _teamRankImage = null!;
    Text _deckPowerText = null!;
    int _power;

    public void Setup(int characterId, int deckPower)
    {
        Setup(characterId, isEnemy: false);
        _power = deckPower;
        _deckPowerText.Value = "0";
        // The rank is 0 if this view is only prepared in advance, before the first team has come.
        var rank = PartyModel.Instance.CurrentTeamRank;
        if (rank > 0 && ResourceLoader.LoadTeamRankThumbnail((DeckRankType)rank) is { } sign) _teamRankImage.Sprite = sign;
    }

    public override Task Show()
    {
        PlayVoice();
        return base.Show();
    }

    /// <summary>Counts up the team's power. Called by the clip when the team's sign has come down.</summary>
    void CountPower() =>
        Tween.Value(0, _power, CountSeconds, power => _deckPowerText.Value = $"{power:N0}").Of(Node);

    protected override Sprite? LoadCharacterSprite(int characterId) => ResourceLoader.LoadCutInLookSkillImage(characterId);
    protected override string GetSettingKey(int characterId) => ResourceLoader.GetCharacterCostumeTypeKey(characterId);
}
