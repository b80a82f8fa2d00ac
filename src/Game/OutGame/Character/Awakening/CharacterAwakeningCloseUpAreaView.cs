using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>The portrait of a courier who has just awakened, with its new number of stars.</summary>
public sealed class CharacterAwakeningCloseUpAreaView : Component
{
    const string Show = "Show_CharaView";

    [States(Show)]
    ClipPlayer _animation = null!;
    Node _awakeningIcon = null!, _newCharaText = null!;
    Image _pieceIcon = null!, _realCharaShadowImage = null!, _realCharaImage = null!;
    Text _nameText = null!;

    /// <summary>One per courier colour, in the order of <see cref="PieceColor"/>.</summary>
    Color[] _shadowColors = [];
    bool _isNews;

    public Task PlayAsync(AwakeningResultDto awakened)
    {
        _isNews = awakened.IsNews;
        _awakeningIcon.Active = !_isNews;
        _newCharaText.Active = _isNews;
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

    /// <summary>Called by the clip when the title has dropped into place.</summary>
    public void PlayAwakeningSE()
    {
        if (!_isNews) AnimationSoundEffectEvent.PlayOnFreeChannel(SoundCatalogue.Se.Gacha.GachaNew);
    }
}
