using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Outfits and skill voices of a courier, to try and to choose.</summary>
public sealed class CharacterCustomPopup : ClosePopup
{
    CharacterCustomSkillVoiceItem[] _characterCustomSkillVoiceItems = [];
    CharacterCustomAnotherCostumeItem[] _characterCustomAnotherCostumeItems = [];
    Node _rarityCautionText = null!;

    public void Setup(CustomizeChoiceList choices)
    {
        Show(choices);
        _rarityCautionText.Active = choices.Costumes.Any(choice => choice.CostumeKind != SettingCostumeType.Default) || choices.SkillVoices.Any(choice => choice.VoiceKind != SettingVoiceType.Default);
        CharacterDetailStore.Instance.OnPreviewCostume.Subscribe(_ => Hide()).AddTo(this);
        CharacterDetailStore.Instance.OnCustomizeChanged.Subscribe(Show).AddTo(this);
        _closeButton.SetSeEnabled(false);
        Setup(useDefaultButtonSE: true);
    }

    void Show(CustomizeChoiceList choices)
    {
        Fill(_characterCustomSkillVoiceItems, choices.SkillVoices);
        Fill(_characterCustomAnotherCostumeItems, choices.Costumes);
    }

    static void Fill<TItem, TRow>(TRow[] rows, IReadOnlyList<TItem> items) where TItem : class where TRow : CharacterCustomItem<TItem>
    {
        foreach (var (i, row) in rows.Index())
        {
            row.Node.Active = i < items.Count;
            if (row.Node.Active) row.SetData(items[i]);
        }
    }
}
