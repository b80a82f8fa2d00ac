using Shared.UI;

namespace SharedOutGame.Common;

/// <summary>What the library's popups share. Buttons and sounds are each popup's own business.</summary>
public abstract class BasePopup : SwingingPopup
{
    public virtual void PlayShowAnimation() => PlayShow();
}
