namespace Ostra.UI;

/// <summary>A reward in a pack, scaled to fit its row, with marks for bonuses and voices.</summary>
public sealed class RewardItemChangeableScaleThumbView : Component
{
    RewardItemThumbView _rewardItemThumbView = null!;
    Node _content = null!, _bonusObj = null!, _skillVoiceObj = null!, _hideoutVoiceObj = null!;

    public void Setup(ThumbnailDto reward, int amount, float scale)
    {
        _rewardItemThumbView.Setup(reward, amount);
        _bonusObj.Active = reward.ItemType == ItemType.OstraCoin;
        // A voice pack contains both skill and hideout voices.
        _skillVoiceObj.Active = reward.ItemType is ItemType.SkillVoice or ItemType.VoicePack;
        _hideoutVoiceObj.Active = reward.ItemType is ItemType.HideoutVoice or ItemType.VoicePack;
        // Resize the box, too, so that a smaller reward takes less space in the row.
        _content.Place.LocalScale = new(scale);
        Box.Size = _content.Box!.Size * scale;
    }
}

/// <summary>Everything in a pack.</summary>
public sealed class PackContentsView : Component
{
    Template _rewardThumbTemplate = null!;
    float _itemThumbSize = .6f, _fewThumbSize;
    /// <summary>
    /// Up to this many rewards are shown at <see cref="_fewThumbSize"/>. With more,
    /// they shrink until they fit, but not below <see cref="_itemThumbSize"/>.
    /// </summary>
    int _few;
    /// <summary>If false, Ostra coins come last, as nearly every pack contains them.</summary>
    bool _keepsOrder;

    public void Show(IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> contents)
    {
        var size = Math.Max(_itemThumbSize, _few == 0 ? 0 : _fewThumbSize * Math.Min(1, (float)_few / contents.Count));
        foreach (var old in Node.Children.ToArray()) old.Destroy();
        foreach (var (thumbnail, amount) in contents.OrderBy(content => !_keepsOrder && content.Thumbnail.ItemType == ItemType.OstraCoin))
            _rewardThumbTemplate.Create<RewardItemChangeableScaleThumbView>(Node).Setup(thumbnail, amount, size);
    }
}
