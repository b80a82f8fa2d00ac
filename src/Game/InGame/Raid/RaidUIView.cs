namespace Ostra.InGame.View;

/// <summary>The interface of a raid battle. It shows the icon of the current team, and is hidden while teams change.</summary>
public sealed class RaidUIView : UIView
{
    /// <summary>One for each team.</summary>
    List<Image> _teamIconImages = [];

    static RaidInGameModel Raid => RaidInGameModel.Instance;

    public override void Setup()
    {
        base.Setup();
        RaidEnemyModel.Instance.RaidBossAppear.Subscribe(boss => PlayCutIn(() => ((RaidScreenEffectGenerator)ScreenEffects)
            .PlayRaidBossAppearCutIn(boss))).AddTo(this);
        Raid.HudVisible.Subscribe(ShowHud).AddTo(this);
        BoardModel.Instance.GameOver.Subscribe(_ => ShowHud(false)).AddTo(this);
        PartyModel.Instance.DeckIndex.Subscribe(team => Node.Run(() => ChangeTeamIconAsync(team))).AddTo(this);
    }

    async Task ChangeTeamIconAsync(int team)
    {
        await CharacterArea.WaitUntilGoneAsync(Node.Life);
        for (var i = 0; i < _teamIconImages.Count; i++) _teamIconImages[i].Node.Active = i == team;
        await Wait.Frame(Node.Life);
        // Prepare the images of the new team, which comes in all at once.
        Display.Prepare(CharacterArea.Node);
    }

    /// <summary>Does nothing, as the party comes in with its cut-in when the clock starts.</summary>
    protected override void ShowParty() { }
    protected override Task PlayBikeAsync() => Task.CompletedTask;
}
