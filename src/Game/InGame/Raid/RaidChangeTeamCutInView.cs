using System.Globalization;

namespace Ostra.InGame.View;

/// <summary>The leader of the team that takes over, with its rank and power.</summary>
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
        if (ResourceLoader.LoadTeamRankThumbnail((DeckRankType)PartyModel.Instance.CurrentTeamRank) is { } rank)
            _teamRankImage.Sprite = rank;
    }

    public override Task Show()
    {
        PlayVoice();
        return base.Show();
    }

    /// <summary>The clip calls it when the sign has come down.</summary>
    void CountPower() =>
        Tween.Value(0, _power, CountSeconds, power => _deckPowerText.Value = power.ToString("#,0", CultureInfo.InvariantCulture)).Of(Node);

    protected override Sprite? LoadCharacterSprite(int characterId) => ResourceLoader.LoadCutInLookSkillImage(characterId);
    protected override string GetSettingKey(int characterId) => ResourceLoader.GetCharacterCostumeTypeKey(characterId);
}
