/*
 * Shows a keepsake's picture and the frame for its rarity, which is looked up by id; the
 * celebrations come from the base class, with no extra cheering.
 */
namespace Ostra.UI;

/// <summary>A keepsake that is being upgraded.</summary>
public sealed class UpgradeThumbSupportCardView : UpgradeThumbView
{
    Image _picture = null!, _frame = null!;

    public void Setup(int uniqId)
    {
        _picture.Sprite = ResourceLoader.LoadSupportCardImage(uniqId);
        _frame.Sprite = ResourceLoader.LoadSupportCardFrame(SupportCardMasterAPI.GetRarity(uniqId));
    }
}
