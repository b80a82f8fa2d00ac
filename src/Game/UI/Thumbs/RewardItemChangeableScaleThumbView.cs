namespace Ostra.UI;

/// <summary>A reward in a pack, as large as its row needs it, with a mark for what comes on top.</summary>
public sealed class RewardItemChangeableScaleThumbView : Component
{
    RewardItemThumbView _rewardItemThumbView = null!;
    Node _content = null!, _bonusObj = null!, _skillVoiceObj = null!, _hideoutVoiceObj = null!;

    public void Setup(ThumbnailDto reward, int amount, float scale)
    {
        _rewardItemThumbView.Setup(reward, amount);
        _bonusObj.Active = reward.ItemType == ItemType.OstraCoin;
        // A pack of voices has both.
        _skillVoiceObj.Active = reward.ItemType is ItemType.SkillVoice or ItemType.VoicePack;
        _hideoutVoiceObj.Active = reward.ItemType is ItemType.HideoutVoice or ItemType.VoicePack;
        // Its place in the row shrinks with it.
        _content.Place.LocalScale = new(scale);
        Box.Size = _content.Box!.Size * scale;
    }
}

/// <summary>Everything in a pack.</summary>
public sealed class PackContentsView : Component
{
    Template _rewardThumbTemplate = null!;
    float _itemThumbSize = .6f, _fewThumbSize;
    /// <summary>So many have room to be larger; of more, each is as large as fits beside the others.</summary>
    int _few;
    /// <summary>Otherwise the town's money stands last: it comes with nearly everything.</summary>
    bool _keepsOrder;

    public void Show(IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> contents)
    {
        var size = Math.Max(_itemThumbSize, _few == 0 ? 0 : _fewThumbSize * Math.Min(1, (float)_few / contents.Count));
        foreach (var old in Node.Children.ToArray()) old.Destroy();
        foreach (var (thumbnail, amount) in contents.OrderBy(content => !_keepsOrder && content.Thumbnail.ItemType == ItemType.OstraCoin))
            _rewardThumbTemplate.Create<RewardItemChangeableScaleThumbView>(Node).Setup(thumbnail, amount, size);
    }
}
