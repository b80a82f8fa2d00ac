namespace Ostra.InGame.View;

/// <summary>The strip with the party's couriers. A blow to all of them shakes it as a whole.</summary>
public sealed class CharacterAreaView : SimpleViewBase
{
    [States("Show", "Hide")]
    ClipPlayer _charaAreaAnimation = null!;
    List<MyCharaView> _myCharaViews = [];
    Tween? _shake;

    public IReadOnlyList<MyCharaView> MyCharaViews => _myCharaViews;

    /// <summary>
    /// Whether the strip is visible, from the beginning of its entrance to the end of its exit. A new team is only set up while it isn't.
    /// </summary>
    public bool IsActive { get; private set; }

    /// <summary>Completes when the strip is out of sight. Whatever differs between teams should change then.</summary>
    public Task WaitUntilGoneAsync(CancellationToken cancellation) => Wait.Until(() => !IsActive, cancellation);

    public override void Setup()
    {
        PartyModel.Instance.PartyShaken.Subscribe(size => _shake = Node.ShakeBy(size, _shake)).AddTo(this);
        if (Node.Scene.Name == SceneNames.RaidInGame)
            RaidInGameModel.Instance.CharacterAreaEnabled.Subscribe(ActivateCharaAreaAnimation).AddTo(this);
    }

    public void ActivateCharaAreaAnimation(bool active)
    {
        if (active) IsActive = true;
        _charaAreaAnimation.Play(active ? "Show" : "Hide", () => IsActive &= active);
    }
}
