using System.Numerics;
using Ostra.Desktop;
using Ostra.InGame.Simulation;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.InGame.View.Piece;
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.Tests.UI;
using Shared.Audio;
using Shared.UI;

namespace Ostra.InGame;

public sealed class BattleScreenTests
{
    /// <summary>Plays random mixtures of all pieces, traps and gimmicks, to find any that wait forever for each other.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(7)]
    [InlineData(10)]
    public void A_battle_is_played_on_the_screen_to_its_end(int seed)
    {
        using var screen = new BattleScreen(build: () => RandomStage.Draw(seed) with { BgmId = 1 }, seed: seed);
        var player = new RandomPlayer(seed);
        while (!screen.IsOver)
        {
            // Pieces that an enemy's skill has replaced may still be bursting.
            Loop.RunFor(1);
            Assert.Equal(screen.Board.Pieces.AsEnumerable().Where(piece => piece.Type != PieceType.TrapLargeDrumCell).Select(piece => piece.Id).Order(),
                screen.View.PieceViews.Select(view => view.PieceId).Order());
            Assert.All(screen.View.PieceViews, view => Assert.True(
                Vector3.Distance(BoardSpace.At(view.Piece.Cell), view.Place.LocalPosition) < .01f, $"{view.Piece.Type} {view.PieceId} is not on its cell"));
            // The couriers on skill pieces hold their pose.
            Assert.DoesNotContain(StuckAnimations.Find([screen.View.Node]),
                still => !still.EndsWith("_sd/body stands still in Attack", StringComparison.Ordinal));
            Assert.All(screen.View.PieceViews, view => Assert.False(view.IsFocus, $"{view.Piece.Type} {view.PieceId} is still highlighted"));
            screen.Play(player.Choose(screen.Board));
            screen.Settle();
        }
        Assert.DoesNotContain(Log.Recent(), line => line.Kind >= LogKind.Warning);
    }

    [Fact]
    public void Skipping_the_bonus_for_remaining_moves_does_not_change_the_score()
    {
        var watched = Win((_, _) => null);
        Assert.Equal(watched, Win((board, _) => board.ClearTextFinished));
        Assert.Equal(watched, Win((_, skill) => skill.KillStarted));

        static long Win(Func<BoardModel, PieceModel, Observable<Unit>?> skipsAt)
        {
            const int raisesAllScores = 1;
            // On this stage, chained boots are left at the end.
            using var screen = new BattleScreen(build: () => RandomStage.Draw(20) with { BgmId = 1 });
            PartyModel.Instance.Party[0].ApplyCardEffect(new(new CardEffectEntity { TypeId = (int)CardEffectType.ComboScoreUp, Value1 = "2", Value2 = "100" }));
            screen.Board.MoveBonusStarted.Subscribe(_ =>
            {
                var piece = screen.Board.Pieces.Last(piece => piece is { Type: PieceType.Normal, CanMove: true });
                BattleScreen.Publish(new PutSkillPieceMessage(piece.Id, raisesAllScores, false, [1]));
                skipsAt(screen.Board, screen.Board.PieceAt(piece.Cell)!)?.Subscribe(_ =>
                    Later.Call(.3f, () => BattleScreen.Publish(new SkipMoveBonusMessage())));
            });
            var score = 0L;
            screen.Board.FinalScore.Subscribe(result => score = result.Score);
            foreach (var enemy in EnemyManager.Instance.Enemies.CurrentValue)
            {
                foreach (var target in enemy.Targets) target.AddCount(-target.Remaining.CurrentValue);
                enemy.SetHpValue(0);
            }
            screen.Play(new RandomPlayer(1).Choose(screen.Board));
            HeadlessGame.WaitUntil("the bonus is over", () => score > 0);
            Assert.False(AudioMixerOperator.Instance.IsPlaying("BGM_BGS2"), "the sound of a skill continues under the result");
            return score;
        }
    }

    [Fact]
    public void No_move_is_suggested_while_the_boss_comes_in()
    {
        using var screen = new BattleScreen(1010);
        Loop.RunFor(3);
        Assert.DoesNotContain(screen.Board.Pieces, piece => piece.IsSuggested.CurrentValue);
    }

    [Fact]
    public void Moves_are_suggested_after_the_time_that_the_player_has_chosen_or_never()
    {
        using var screen = new BattleScreen();
        var delays = new List<float>();
        foreach (var speed in new[] { HintDisplaySpeedType.Quick, HintDisplaySpeedType.Slow, HintDisplaySpeedType.Never })
        {
            OptionAPI.Change(options => options.HintDiplaySpeedType = (int)speed);
            screen.Play(new RandomPlayer(1).Choose(screen.Board));
            screen.Settle();
            var delay = 0f;
            for (; delay < 15 && !IsHinted(); delay += .5f) Loop.RunFor(.5f);
            delays.Add(delay);
        }
        Assert.True(delays is [< 7, > 7 and < 12, >= 15], string.Join(", ", delays));

        bool IsHinted() => screen.View.Node.All<ClipPlayer>().Any(effect => effect.Node.Name == Path.GetFileName(InGameResourcePaths.Hint));
    }

    [Fact]
    public void A_piece_follows_the_finger_and_changes_places_once_it_is_dragged_far_enough()
    {
        using var screen = new BattleScreen();
        var move = new RandomPlayer(1).Choose(screen.Board);
        var piece = screen.Board.PieceAt(move.Cell)!;
        var moves = screen.Board.RemainingMoves.Value;
        var from = screen.ScreenOf(move.Cell);
        var offset = move.Direction!.Value.ToOffset();
        var way = new Vector2(offset.X, -offset.Y);

        Input.PressAt(0, from);
        Input.MoveTo(0, from + way * 39);
        Loop.Step(1 / 60f);
        Assert.Equal(move.Cell, piece.Cell);
        Input.MoveTo(0, from + way * 39.5f);
        Loop.Step(1 / 60f);
        Assert.Equal(move.Cell + offset, piece.Cell);
        Assert.Equal(moves - 1, screen.Board.RemainingMoves.Value);
    }

    [Fact]
    public void Plates_are_drawn_above_the_tiles_and_below_the_pieces()
    {
        using var screen = new BattleScreen(1016);
        var pictures = screen.View.Node.Root.All<Picture>();
        var tiles = pictures.Where(picture => picture.Node.Name.StartsWith("Cell")).Max(tile => tile.Order);
        var plates = pictures.Where(picture => picture.Node.Name == "plate").ToList();
        Assert.Equal(screen.Board.Gimmicks.Count(gimmick => gimmick is PlateGimmickModel), plates.Count);
        Assert.All(plates, plate => Assert.InRange(plate.Order, tiles + 1, -1));
    }

    [Fact]
    public void Pieces_that_make_no_match_come_back()
    {
        using var screen = new BattleScreen();
        var grid = screen.Board.Snapshot();
        var cells = Enumerable.Range(0, 56).Select(i => new BoardCell(i % 7, i / 7));
        var right = new BoardCell(1, 0);
        var cell = cells.First(at => grid[at] is { CanMove: true } && grid[at + right] is { CanMove: true }
            && !screen.Board.IsMatchingSwap(at, at + right, grid));
        var moves = screen.Board.RemainingMoves.Value;
        var piece = grid[cell]!;
        screen.Drag(cell, SwipeDirection.Right);
        var view = screen.View.PieceViews.Single(view => view.Piece == piece);
        Assert.NotEqual(BoardSpace.At(cell), view.Place.LocalPosition);
        screen.Settle();
        Assert.Equal((cell, moves), (piece.Cell, screen.Board.RemainingMoves.Value));
        Assert.True(Vector3.Distance(BoardSpace.At(cell), view.Place.LocalPosition) < 1e-4f);
    }

    [Fact]
    public void Every_piece_can_be_seen_after_a_shuffle()
    {
        using var screen = new BattleScreen();
        for (var shuffle = 0; shuffle < 12; shuffle++)
        {
            BattleScreen.Publish(new ShuffleBoardMessage(Force: true, AvoidMatches: true, IsInitial: false));
            screen.Settle();
            Assert.All(screen.View.PieceViews, view => Assert.NotEmpty(view.Node.All<Picture>()));
        }
    }

    [Fact]
    public void A_tap_shows_the_range_of_a_skill_and_a_double_tap_fires_it_for_one_move()
    {
        using var screen = new BattleScreen();
        var cell = new BoardCell(3, 4);
        var courier = PartyModel.Instance.Party[0].CharacterUniqId;
        BattleScreen.Publish(new PutSkillPieceMessage(screen.Board.PieceAt(cell)!.Id, courier, false, [1]));
        Loop.RunFor(1);
        var shown = 0;
        EventBus.Instance.Register<ShowSkillRangeCellMessage>(_ => shown++);
        var moves = screen.Board.RemainingMoves.Value;

        screen.Tap(cell);
        Assert.True(shown > 0);
        Loop.RunFor(.5f);
        screen.Tap(cell);
        Assert.Equal(moves, screen.Board.RemainingMoves.Value);
        screen.Tap(cell);
        Assert.Equal(moves - 1, screen.Board.RemainingMoves.Value);
        screen.Settle();
        Assert.DoesNotContain(screen.View.PieceViews, view => view is CharaPieceView);
    }

    [Fact]
    public void Gloves_created_by_skills_shine_only_after_the_cut_in()
    {
        using var screen = new BattleScreen();
        var cell = new BoardCell(3, 4);
        var courier = PartyModel.Instance.Party[0].CharacterUniqId;
        foreach (var at in new[] { cell, cell + new BoardCell(1, 0) })
            BattleScreen.Publish(new PutSkillPieceMessage(screen.Board.PieceAt(at)!.Id, courier, false, [1]));
        Loop.RunFor(1);
        screen.Drag(cell, SwipeDirection.Right);
        var hasCutIn = false;
        SpecialPunchPieceView? Shining() =>
            screen.View.PieceViews.OfType<SpecialPunchPieceView>().FirstOrDefault(glove => glove.Node.Below<PieceEffectView>() is not null);
        HeadlessGame.WaitUntil("a glove shines", () =>
        {
            hasCutIn |= HeadlessGame.Find<SkillCutInView>() is not null;
            return Shining() is not null;
        });
        Assert.True(hasCutIn && HeadlessGame.Find<SkillCutInView>() is null);
        Assert.Contains(Shining()!.Node.All<Picture>(), picture => picture.Node.Name == "_spriteRenderers" && picture.Node.IsActive);
    }

    /// <summary>On this stage, the rail ends one row below its start.</summary>
    [Fact]
    public void A_piece_that_comes_back_on_a_rail_is_visible_at_once()
    {
        using var screen = new BattleScreen(1037);
        HeadlessGame.WaitUntil("the boss has come in", () => Input.NodeAt(screen.ScreenOf(default))?.Above<PieceView>() is not null);
        // Closes the page that explains rails.
        Loop.RunFor(1);
        screen.Settle();
        var parents = new List<Node?>();
        screen.Board.Pieces.Added.Where(piece => piece.GeneratePosition.X < 0)
            .Subscribe(piece => parents.Add(screen.View.PieceViews.Single(view => view.PieceId == piece.Id).Node.Parent));
        screen.Play(new RandomPlayer(1).Choose(screen.Board));
        Loop.RunFor(5);
        Assert.Equal([screen.View.PieceViews[0].Node.Parent], parents);
    }

    [Fact]
    public void New_pieces_play_their_spawn_animation()
    {
        using var screen = new BattleScreen();
        string? StateOf<T>() => screen.View.PieceViews.Single(view => view is T).Get<ClipPlayer>()!.Current;
        var cell = new BoardCell(3, 4);
        screen.Board.Pieces.Remove(screen.Board.PieceAt(cell)!);
        screen.Board.Pieces.Add(new(PieceColor.Red, PieceType.KickHorizontal, cell));
        Loop.Step(1 / 60f);
        Assert.Equal("Spawn", StateOf<SpecialKickPieceView>());

        BattleScreen.Publish(new SkillDeckActivateMessage([PartyModel.Instance.Party[0].Index]));
        HeadlessGame.WaitUntil("the skill piece flies in", () => HeadlessGame.Find<MoveEffectView>() is not null);
        Assert.True(screen.CanPlay);
        HeadlessGame.WaitUntil("the skill piece has landed", () => HeadlessGame.Find<MoveEffectView>() is null);
        Assert.Equal("Spawn", StateOf<CharaPieceView>());
    }

    [Fact]
    public void A_boot_swapped_with_a_skill_piece_is_part_of_its_effect()
    {
        using var screen = new BattleScreen();
        var cell = new BoardCell(3, 4);
        var next = new BoardCell(4, 4);
        BattleScreen.Publish(new PutSkillPieceMessage(screen.Board.PieceAt(cell)!.Id, PartyModel.Instance.Party[0].CharacterUniqId, false, [1]));
        screen.Board.Pieces.Remove(screen.Board.PieceAt(next)!);
        screen.Board.Pieces.Add(new(PieceColor.Red, PieceType.KickHorizontal, next));
        Loop.RunFor(1);
        screen.Drag(cell, SwipeDirection.Right);
        HeadlessGame.WaitUntil("the pieces burst", () => HeadlessGame.Find<CharaSkillKillEffectView>() is not null);
        var burst = HeadlessGame.Find<CharaSkillKillEffectView>()!.Node;
        Assert.Single(burst.All<SpecialKickPieceView>());
        Assert.Single(burst.All<CharaPieceView>());
    }

    /// <summary>Two special pieces that are swapped burst together, and everything that they hit goes with them.</summary>
    [Fact]
    public void Each_pair_of_special_pieces_has_its_own_burst_and_clears_its_part_of_the_board()
    {
        using var screen = new BattleScreen();
        var cell = new BoardCell(3, 4);
        var next = new BoardCell(4, 4);
        foreach (var (one, other, burst, least) in new[]
        {
            (PieceType.KickHorizontal, PieceType.KickVertical, "Ef_Kill_Special_Kick", 15),
            (PieceType.Punch, PieceType.KickVertical, "Ef_Kill_Special_PunchKick", 39),
            (PieceType.Punch, PieceType.Punch, "Ef_Kill_Special_Punch", 30),
            (PieceType.Fire, PieceType.KickVertical, "Ef_Kill_Special_Spirit", 30),
            (PieceType.Fire, PieceType.Punch, "Ef_Kill_Special_Spirit", 30),
            (PieceType.Fire, PieceType.Fire, "Ef_Kill_Special_Spirit", 64),
        })
        {
            // The stage must not end before the last pair.
            foreach (var target in EnemyManager.Instance.Enemies.CurrentValue.SelectMany(enemy => enemy.Targets)) target.AddCount(500);
            foreach (var (place, type) in new[] { (cell, one), (next, other) })
            {
                screen.Board.Pieces.Remove(screen.Board.PieceAt(place)!);
                screen.Board.Pieces.Add(new(PieceColor.Red, type, place));
            }
            Loop.RunFor(1);
            int[] before = [.. screen.Board.Pieces.Select(piece => piece.Id)];
            screen.Drag(cell, SwipeDirection.Right);
            HeadlessGame.WaitUntil($"{one} and {other} burst", () =>
                Scenes.Active.Roots.Any(root => root.All<PieceEffectView>().Any(effect => effect.Node.Name == burst)));
            screen.Settle();
            Assert.InRange(before.Except(screen.Board.Pieces.Select(piece => piece.Id)).Count(), least, 64);
        }
    }

    [Theory]
    [InlineData(Language.English)]
    [InlineData(Language.French)]
    public void The_cut_in_of_an_awakened_courier_names_the_new_skill(Language language)
    {
        var before = TextTables.Language;
        TextTables.Language = language;
        var awakened = new AwakeningCharacterEntity();
        using var screen = new BattleScreen(prepare: () =>
        {
            awakened = DataContainers.Instance.Outgame.AwakeningCharacterList!.First();
            CharacterAPI.Find(awakened.UniqId)!.AwakeningStatus = 1;
        });
        var cell = new BoardCell(3, 4);
        BattleScreen.Publish(new PutSkillPieceMessage(screen.Board.PieceAt(cell)!.Id, awakened.UniqId, false, [1]));
        Loop.RunFor(1);
        screen.Play(new(cell, null));
        HeadlessGame.WaitUntil("the courier is seen", () => HeadlessGame.Find<SkillCutInView>() is not null);
        var name = HeadlessGame.Find<SkillCutInView>()!.Node.All<Image>(inactive: true).First(image => image.Node.Name == "_textImages");
        TextTables.Language = before;
        if (language == Language.English) Assert.NotEqual(ResourceLoader.LoadCutInEnemySkillText(awakened.UniqId), name.Sprite);
        else Assert.Equal(awakened.SkillName, name.Node.Below<Text>()!.Value);
    }

    [Fact]
    public void A_skill_piece_that_is_dragged_against_the_edge_does_not_fire()
    {
        using var screen = new BattleScreen();
        var cell = new BoardCell(0, 4);
        BattleScreen.Publish(new PutSkillPieceMessage(screen.Board.PieceAt(cell)!.Id, PartyModel.Instance.Party[0].CharacterUniqId, false, [1]));
        Loop.RunFor(1);
        var moves = screen.Board.RemainingMoves.Value;
        for (var time = 0; time < 2; time++) screen.Drag(cell, SwipeDirection.Left);
        Loop.RunFor(1);
        Assert.Equal(moves, screen.Board.RemainingMoves.Value);
        Assert.Single(screen.View.PieceViews, view => view is CharaPieceView);
    }

    [Fact]
    public void A_boss_is_larger_than_other_enemies_and_shows_its_hit_points_and_weak_pieces()
    {
        using var screen = new BattleScreen(1030);
        var enemies = EnemyManager.Instance.Enemies.CurrentValue;
        var views = HeadlessGame.Find<EnemyAreaView>()!.EnemyViews;
        var sizes = enemies.Zip(views).ToLookup(pair => pair.First.IsBoss, pair => pair.Second.Place.LocalScale.Y);
        Assert.True(sizes[true].Single() > 1.5f * sizes[false].Max());
        var gauge = HeadlessGame.Find<BossEnemyUIViewBase>()!;
        var boss = enemies.Single(enemy => enemy.IsBoss);
        Assert.Equal((boss.WeakPieces.Count, boss.VoidPieces.Count), (CountPieces("_weakIconObject"), CountPieces("_voidIconObject")));

        int CountPieces(string area) => gauge.Node.Find(area)?.All<PieceUIView>().Count() ?? 0;
    }

    [Fact]
    public void Every_skill_of_a_courier_can_be_seen_and_heard()
    {
        using var screen = new BattleScreen(1005);
        var shapes = SkillMasterAPI.GetMainSkills().Select(row => (SkillShape)row.TypeId).Distinct().ToList();
        Assert.All(Enum.GetValues<SkillShape>().Select(SkillEffects.SoundOf).OfType<string>(), sound => Assert.True(Assets.Has(sound), sound));
        Assert.All(shapes.Except(InGameConst.RandomChangeShapes).Where(shape => SkillEffects.SpecialPieceOf(shape) is null),
            shape => Assert.True(Assets.Has(SkillEffects.PathOf(shape)), $"{shape} has no effect"));
    }

    [Fact]
    public void The_details_of_an_enemy_say_what_it_wants_before_and_during_the_battle()
    {
        using var screen = new BattleScreen(1005);
        var targets = EnemyManager.Instance.Enemies.CurrentValue[0].Targets;
        var details = PopupProvider.Instance.Provide<EnemyStatusPopup>();
        details.Setup(StageEnemyDetails.Of(StageMasterAPI.BuildMapStageParameter(1005, withEnemies: true).Enemies[0]));
        AssertShows(details.Node.All<EnemyStatusPieceView>());
        details.HideImmediately();

        targets[0].AddCount(-1);
        var place = HeadlessGame.Find<LongClickButton>()!.Box.MiddleOnScreen;
        Input.PressAt(0, place);
        Loop.RunFor(1);
        Input.ReleaseAt(0, place);
        AssertShows(HeadlessGame.Find<InGameEnemyStatusPopup>()!.Node.Find("_targetPieceArea")!.All<TargetPieceThumbnailView>());

        void AssertShows(IEnumerable<Component> pieces) =>
            Assert.Equal(targets.Select(target => $"{target.Remaining.CurrentValue}"), pieces.Select(piece => piece.Node.Below<Text>()!.Value));
    }

    [Fact]
    public void Enemies_beside_a_boss_die_with_it()
    {
        using var screen = new BattleScreen(1030);
        BattleScreen.Publish(new BoardEffectTriggeredMessage(new TurnEndEnemyDamageEffect(1, 1, "", -1, true, 0)));
        Loop.RunFor(.5f);
        var enemies = HeadlessGame.Find<EnemyAreaView>()!.EnemyViews.Take(EnemyManager.Instance.Enemies.CurrentValue.Count);
        Assert.All(enemies, enemy => Assert.Contains(enemy.Node.All<ClipPlayer>(), player => player.Current == "Dead"));
    }

    [Fact]
    public void The_targets_of_each_attacking_enemy_are_highlighted()
    {
        using var screen = new BattleScreen(1014);
        HeadlessGame.WaitUntil("the boss has come", () => HeadlessGame.Find<BossAppearScreenEffectView>() is null);
        screen.Settle();
        foreach (var enemy in EnemyManager.Instance.Enemies.CurrentValue) enemy.ReduceAttackTurn(enemy.AttackTurn.CurrentValue - 1);
        var attacks = new List<(IEnumerable<int> Targets, IEnumerable<int> Highlighted)>();
        IEnumerable<int> Highlighted() => [.. PartyModel.Instance.Party.Where(courier => courier.IsSelected.CurrentValue).Select(courier => courier.Index)];
        PartyModel.Instance.ShotState.Skip(1).Where(state => state == SkillShotState.Finish)
            .Subscribe(_ => attacks.Add(([.. screen.Board.EnemySkillTargets.Order()], Highlighted())));
        screen.Play(new RandomPlayer(1).Choose(screen.Board));
        screen.Settle();
        // The boss attacks last, and its target is the board.
        Assert.All(attacks[..2], attack => Assert.Equal(attack.Targets, attack.Highlighted));
        Loop.RunFor(1);
        Assert.Empty(Highlighted());
    }

    [Fact]
    public void A_player_who_gives_up_a_stage_returns_to_its_map()
    {
        using var screen = new BattleScreen();
        HeadlessGame.Tap<CommonButton>("_stopButton");
        HeadlessGame.Tap<CommonTextButton>("_escapeButton");
        Loop.RunFor(3);
        HeadlessGame.Press(Key.Escape);
        HeadlessGame.WaitUntil("the map is there", () => Scenes.Active.Name == SceneNames.OutGameMap);
    }

    [Fact]
    public void The_coins_from_a_cleared_stage_reach_the_player()
    {
        using var screen = new BattleScreen();
        var before = StatusAPI.GetOstraCoin();
        BattleScreen.Publish(new StageClearedMessage());
        BattleScreen.Publish(new StageClearSequenceMessage());
        Loop.RunFor(1);
        var found = StageSession.Instance.Rewards.Where(reward => reward.ItemDto.Type == ItemType.OstraCoin).Sum(reward => reward.ItemDto.Amount);
        Assert.True(found > 0);
        Assert.Equal(before + found, StatusAPI.GetOstraCoin());
    }

    [Fact]
    public void A_waffle_that_the_board_does_not_wait_for_counts_once()
    {
        using var screen = new BattleScreen(1031);
        var iron = screen.View.PieceViews.First(view => view is TaiyakiMakerPieceView);
        var source = new PieceModel(PieceColor.Red, PieceType.Normal, default);
        source.SetState(PieceState.Delete);
        var baked = 0;
        BattleScreen.Heard<PieceDestroyedMessage>(message => baked += message.Piece == iron.Piece ? 1 : 0);
        for (var waffles = 1; waffles <= 2; waffles++)
        {
            iron.Piece.ResetPass();
            iron.Piece.AddHit(source, 0);
            iron.Piece.TryDelete(false);
            Loop.RunFor(.1f);
            iron.ForceOnCompleteDelete();
            Loop.RunFor(2);
            Assert.Equal(waffles, baked);
        }
    }

    [Fact]
    public void A_closed_waffle_iron_bakes_no_more()
    {
        using var screen = new BattleScreen(1031);
        var iron = screen.View.PieceViews.First(view => view is TaiyakiMakerPieceView);
        var target = screen.Board.Targets.First(target => target.Type == PieceType.TrapTaiyakiMaker);
        var source = screen.Board.Pieces.First(piece => piece.Type == PieceType.Normal);
        var baked = 0;
        BattleScreen.Heard<PieceDestroyedMessage>(message => baked += message.Piece == iron.Piece ? 1 : 0);
        iron.Piece.AddHit(source, 0);
        iron.Piece.TryDelete(false);
        Loop.RunFor(.2f);
        // Another iron has completed the target first.
        target.AddCount(-target.Remaining.CurrentValue);
        BattleScreen.Publish(new PieceKindClearedMessage(PieceType.TrapTaiyakiMaker));
        Loop.RunFor(.2f);
        source.SetState(PieceState.Delete);
        Loop.RunFor(2);
        Assert.Equal((1, true), (baked, iron.Get<ClipPlayer>()!.Current == "Close"));
    }

    [Fact]
    public void The_effect_of_every_skill_is_described_above_the_board()
    {
        using var screen = new BattleScreen(4001020);
        HeadlessGame.WaitUntil("the boss has come", () => HeadlessGame.Find<BossAppearScreenEffectView>() is null);
        var told = 0;
        BattleScreen.Heard<ShowSkillDetailMessage>(message => told += message.Detail.DetailText.Length > 0 ? 1 : 0);
        var rows = DataContainers.Instance.Ingame;
        var party = PartyModel.Instance.Party;
        var boss = EnemyManager.Instance.Enemies.CurrentValue.First(enemy => enemy.IsBoss);

        // Leave out skills that only work for a certain courier, and one that has no description.
        var own = rows.SkillCharacterSubList!.Where(row => (SubSkillType)row.TypeId is not (SubSkillType.ScoreUpCharacter or SubSkillType.ScoreUpCharacterId
            or SubSkillType.SkillGaugeUpCharacterId or SubSkillType.SkillGaugeIncreaseCharacterId or SubSkillType.DeleteDeBuffs));
        Assert.All(own.DistinctBy(row => row.TypeId), row =>
        {
            foreach (var courier in party) courier.SetGauge(0);
            var skill = SkillMasterAPI.GetSubSkill(row.SubSkillId)!;
            Assert.True(Says(() => new SubSkillApplier().Apply(skill, party[0].CharacterUniqId)), $"{(SubSkillType)row.TypeId} says nothing");
        });
        var described = rows.SkillEnemyList!.DistinctBy(row => row.TypeId)
            .Where(row => InGameTextConstants.Get($"enemy_skill_effect_description_{row.TypeId}", "").Length > 0);
        Assert.All(described, row =>
        {
            foreach (var courier in party) courier.SetGauge(.9f);
            var skill = SkillMasterAPI.GetEnemySkill(row.EnemySkillId, "");
            Assert.True(Says(() => EnemySkillEffects.Apply(skill, boss)), $"{(EnemySkillKind)row.TypeId} says nothing");
        });

        bool Says(Action skill)
        {
            told = 0;
            skill();
            Loop.RunFor(.1f);
            return told > 0;
        }
    }
}
