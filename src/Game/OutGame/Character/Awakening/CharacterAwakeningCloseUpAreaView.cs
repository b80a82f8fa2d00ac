using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>An awakened courier before its petals, with one star more than before.</summary>
public sealed class CharacterAwakeningCloseUpAreaView : Component
{
    const string Show = "Show_CharaView";

    [States(Show)]
    ClipPlayer _animation = null!;
    Node _awakeningIcon = null!, _newCharaText = null!;
    Image _pieceIcon = null!, _realCharaShadowImage = null!, _realCharaImage = null!;
    Text _nameText = null!;

    /// <summary>In the order of the courier colours.</summary>
    Color[] _shadowColors = [];
    bool _isNews;

    public Task PlayAsync(AwakeningResultDto awakened)
    {
        _isNews = awakened.IsNews;
        (_awakeningIcon.Active, _newCharaText.Active) = (!_isNews, _isNews);
        _realCharaImage.Sprite = _realCharaShadowImage.Sprite = ResourceLoader.LoadAwakenedRealSprite(awakened.UniqId, awakened.Rarity,
            ResourceLoader.Smiling);
        _realCharaShadowImage.Color = _shadowColors.ElementAtOrDefault((int)awakened.PieceColor - 1);
        if (awakened.ViewSetting is { } tuned)
        {
            var pose = new PicturePose(tuned.GachaResultRealCharaPosition, tuned.GachaResultRealCharaRotation,
                tuned.GachaResultRealCharaScale);
            pose.Apply(_realCharaImage.Box);
            pose.Apply(_realCharaShadowImage.Box, CommonViewSettings.Find()?.GachaResultRealCharaShadowPositionDiff ?? default);
        }
        _pieceIcon.Sprite = ResourceLoader.LoadPieceColourThumbnail((int)awakened.PieceColor);
        _nameText.Value = awakened.Name;
        return _animation.PlayAsTask(Show, Node.Life);
    }

    public void Skip()
    {
        if (_animation[Show] is { } show) show.Time = show.Length;
    }

    /// <summary>The clip calls it when the title lands.</summary>
    public void PlayAwakeningSE()
    {
        if (!_isNews) AnimationSoundEffectEvent.PlayOnFreeChannel(SoundCatalogue.Se.Gacha.GachaNew);
    }
}
