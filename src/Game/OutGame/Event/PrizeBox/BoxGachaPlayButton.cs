namespace Ostra.OutGame.Event;

/// <summary>The button for a draw, with the number of prizes and their price in points.</summary>
public class BoxGachaPlayButton : CommonButton
{
    Text _countLabel = null!, _costText = null!;
    Image _costIcon = null!;

    public void Setup(int count, int cost, Sprite? icon)
    {
        _countLabel.Value = $"{LocalizedText.Get("label-raid-event-box-gacha-play-button-count-label")}{count}";
        _costText.Value = $"{cost:#,0}pt";
        _costIcon.Sprite = icon;
    }
}
