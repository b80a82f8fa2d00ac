using Ostra.Stores;

namespace Ostra.UI;

/// <summary>
/// A courier to pick, with marks for what makes it special: it can awaken, has a costume, has a voice of its own. It follows what is
/// changed on the courier's page, which can lie over the list.
/// </summary>
public sealed class SelectCharaThumbnailView : SelectThumbnailView
{
    /// <summary>The icons for costume and voice alternate: the seconds for which each is shown, and those for fading.</summary>
    const float IconSeconds = 1, FadeSeconds = 1;

    CharaThumbView _charaThumb = null!;
    Node _availableAwakeningTag = null!, _additionalIcon = null!, _anotherCostumeDefaultIcon = null!, _anotherCostumeEquipIcon = null!;
    CanvasGroup _costumeIcon = null!, _voiceIcon = null!;
    Node _skillLevelObject = null!, _skillLevelTextObject = null!, _skillLevelMaxTextObject = null!;
    Text _skillLevelText = null!;
    CharacterInventoryItemDto? _item;
    Tween? _iconTween;

    public override CommonButton Button => _charaThumb.Button;

    protected override void OnCreate()
    {
        var changes = CharacterDetailStore.Instance;
        changes.OnCharacter.Where(uniqId => uniqId == _item?.Thumbnail.ItemId)
            .Subscribe(_ => _charaThumb.SetupPlayerCharacter(_item!.Thumbnail)).AddTo(this);
        changes.OnAnotherCostumeState.Where(change => change.UniqId == _item?.Thumbnail.ItemId).Subscribe(change =>
        {
            _item!.SlotState = change.State;
            SetAdditionalIcon(change.State, _item.ServiceFlag);
        }).AddTo(this);
    }

    public override void Setup(CharacterInventoryItemDto item)
    {
        _item = item;
        base.Setup(item);
        _charaThumb.SetupPlayerCharacter(item.Thumbnail);
        _availableAwakeningTag.Active = item is { ShowAwakeningBadge: true, CanAwaken: true };
        _skillLevelObject.Active = false;
        SetAdditionalIcon(item.SlotState, item.ServiceFlag);
    }

    public override void ShowSkillLevel(bool isShown)
    {
        _skillLevelObject.Active = isShown;
        if (_item?.Skill is not { } skill) return;
        var isMax = skill.Level >= skill.MaxLevel;
        _skillLevelTextObject.Active = !isMax;
        _skillLevelMaxTextObject.Active = isMax;
        _skillLevelText.Value = TextFormat.Level(skill.Level);
    }

    void SetAdditionalIcon(SlotState costume, bool hasVoice)
    {
        _iconTween?.Kill();
        _iconTween = null;
        _anotherCostumeDefaultIcon.Active = costume == SlotState.UnLock;
        _anotherCostumeEquipIcon.Active = costume == SlotState.Equip;
        var hasCostume = costume is SlotState.UnLock or SlotState.Equip;
        _additionalIcon.Active = hasCostume || hasVoice;
        _costumeIcon.Node.Active = hasCostume;
        _voiceIcon.Node.Active = hasVoice;
        _costumeIcon.Alpha = 1;
        _voiceIcon.Alpha = hasCostume ? 0 : 1;
        if (hasCostume && hasVoice)
            _iconTween = new Sequence().Pause(IconSeconds).Then(_costumeIcon.Fade(0, FadeSeconds)).With(_voiceIcon.Fade(1, FadeSeconds))
                .Pause(IconSeconds).Then(_costumeIcon.Fade(1, FadeSeconds)).With(_voiceIcon.Fade(0, FadeSeconds)).Loop(-1).Of(Node);
    }
}
