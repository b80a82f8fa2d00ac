using Shared.UI;

namespace SharedOutGame.Common;

/// <summary>Base class of the library's popups. Each of them handles its own buttons and sounds.</summary>
public abstract class BasePopup : SwingingPopup
{
    public virtual void PlayShowAnimation() => PlayShow();
}
