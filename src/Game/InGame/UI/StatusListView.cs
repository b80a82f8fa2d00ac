/*
 * Lists buffs first and board effects after them, each as a row with icon, description and turns
 * left. StatusListView turns both kinds into the same three values, and StatusListItemView decides
 * from the number of turns how to show the rest. Effects without an end are passed as Unlimited, a
 * number that the row treats as a sign to hide the counter.
 */
namespace Ostra.InGame.UI;

/// <summary>The effects on a courier or an enemy, one row each.</summary>
public sealed class StatusListView : Component
{
    const string RowTemplate = "Prefab/Popup/StateChangeCell";

    ScrollArea _scrollRect = null!;
    Text _nothingText = null!;

    /// <summary>
    /// Rows are appended to what the scroll area holds, so this is meant for one call per view.
    /// </summary>
    public void Setup(IEnumerable<IBuffModel> buffs, IEnumerable<IBoardEffect> effects)
    {
        foreach (var buff in buffs)
            Add()?.Setup(IconOf(buff.Type), buff.Description,
                LastsToTheEnd(buff) ? StatusListItemView.Unlimited : buff.RemainingTurns.CurrentValue);
        foreach (var effect in effects) Add()?.Setup(IconOf(effect), effect.Description, effect.RemainingTurns.CurrentValue);
        // Counts the rows really made and not the inputs, so it has to follow both loops. If the
        // template can't be loaded, the text for an empty list appears.
        _nothingText.Node.Active = _scrollRect.Content.Node.Children.Count == 0;
    }

    /// <summary>Whether the buff lasts until the end of the battle. A skill that is used up stays so, though its buff counts turns.</summary>
    static bool LastsToTheEnd(IBuffModel buff) => buff.IsPermanent || buff.Type == BuffType.SkillGaugeNotCharge;

    StatusListItemView? Add() => ResourceLoader.LoadTemplate(RowTemplate)?.Create<StatusListItemView>(_scrollRect.Content.Node);

    /// <summary>
    /// Types without an icon of their own give an empty name, for which the row leaves its image as
    /// it is.
    /// </summary>
    static string IconOf(BuffType type) => type switch
    {
        BuffType.ScoreUp => "icon_score_up",
        BuffType.ScoreDown => "icon_score_down",
        BuffType.SkillUp or BuffType.Passive => "icon_skill_up",
        BuffType.SkillDown => "icon_skill_down",
        BuffType.SkillSpeedUp => "icon_skill_speed_up",
        BuffType.SkillSpeedDown => "icon_skill_speed_down",
        BuffType.SkillSpeedStop => "icon_skill_speed_stop",
        BuffType.SkillBan or BuffType.SkillGaugeNotCharge => "icon_skill_ban",
        BuffType.VoidSeal => "icon_void_ban",
        BuffType.WeakGuard => "icon_weak_guard",
        _ => "",
    };

    /// <summary>
    /// Only drop rate effects have an icon, and its name is put together from direction and colour:
    /// a drought of a colour named Red gives icon_drop_piece_rate_down_red. Renaming a colour
    /// therefore breaks the link to its sprite.
    /// </summary>
    static string IconOf(IBoardEffect effect)
    {
        if (effect is not DropRateBoardEffect rate) return "";
        var direction = rate.IsDrought ? "down" : "up";
        return $"icon_drop_piece_rate_{direction}_{rate.Color.ToString().ToLowerInvariant()}";
    }
}

public sealed class StatusListItemView : Component
{
    /// <summary>More than any battle has turns.</summary>
    public const int Unlimited = 1000;

    Image _iconImage = null!;
    Text _descriptionText = null!, _remainingText = null!, _remainingUnitText = null!;
    [States("Loop")]
    ClipPlayer _remainingTextAnimation = null!;

    public void Setup(string icon, string description, int turns)
    {
        if (icon.Length > 0 && ResourceLoader.LoadAtlasSprite("Sprite/Common/Common", icon) is { } sprite) _iconImage.Sprite = sprite;
        _descriptionText.Value = description;
        // Has to match what StatusListView passes for lasting effects: 1000 hides the counter, 999
        // would still show it.
        _remainingTextAnimation.Node.Active = turns < Unlimited;
        _remainingText.Value = turns.ToString();
        // With 3 turns left the unit text stays as laid out. At 1 or less it is replaced by the
        // wording for the last turn, and the animation loops.
        if (turns > 1) return;
        _remainingUnitText.Value = LocalizedText.Get("status-list-item-view-last-turn");
        _remainingTextAnimation.Play("Loop");
    }
}
