using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>The figures of the current team. They smile and jump when they are tapped.</summary>
public sealed class CrewFiguresView : SimpleViewBase
{
    const float HopHeight = 34, HopSeconds = .32f;

    /// <summary>One per member of the team, the leader first.</summary>
    RawImage[] _figures = [];
    Text _totalPower = null!;

    public override void Setup()
    {
        var team = DeckAPI.GetCurrentDeck().Select(slot => slot.ChracterSlot).Where(uniqId => uniqId > 0).ToList();
        foreach (var (i, figure) in _figures.Index())
        {
            figure.Node.Active = i < team.Count;
            if (i >= team.Count || CreateViewer(team[i], figure) is not { } viewer) continue;
            figure.Texture = viewer.ViewTexture;
            // The courier's page opens on top of this screen, and can change the outfit.
            CharacterDetailStore.Instance.OnAnotherCostumeState.Where(change => change.UniqId == viewer.UniqId).Subscribe(_ =>
            {
                Dress(viewer, viewer.UniqId);
                figure.Texture = viewer.ViewTexture;
            }).AddTo(this);
            var home = figure.Place.LocalPosition;
            figure.Node.All<Pointer>().Single().Click.Subscribe(_ =>
            {
                viewer.SDCharacterView?.ChangeSmileHeadSprite();
                figure.Place.LocalPosition = home;
                figure.Node.Jump(home, HopHeight, HopSeconds);
            }).AddTo(this);
        }
        _totalPower.Value = $"{DeckStore.CurrentDeckPower():N0}";
    }

    static UIViewer? CreateViewer(int uniqId, RawImage figure)
    {
        if (UIViewer.Create() is not { } viewer) return null;
        viewer.FitTextureTo(figure);
        Dress(viewer, uniqId);
        return viewer;
    }

    static void Dress(UIViewer viewer, int uniqId)
    {
        viewer.SetupEquipmentCostumeOrDefault(uniqId);
        viewer.AnimatorView?.Play("Default");
    }
}
