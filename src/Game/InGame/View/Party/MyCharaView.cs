using Ostra.InGame.UI;

namespace Ostra.InGame.View;

/// <summary>
/// One courier of the party: the face, which reacts to everything, and the skill gauge. A long press shows details about the courier.
/// </summary>
public sealed partial class MyCharaView : SimpleViewBase
{
    int _id;
    CharacterAreaView _characterAreaView = null!;
    PuzzleView _puzzleView = null!;
    LongClickButton _charaButton = null!;
    Image _backGroundImage = null!, _charaThumb = null!, _typeIconImage = null!, _gaugeFillImage = null!;
    List<ColorImage> _changeColorImages = [];
    [States("Up")]
    ClipPlayer _gaugeAnimation = null!;
    [States("Default", "Active", "Wait", "Shot")]
    ClipPlayer _charaAnimation = null!;
    [States("Active", "Wait", "Up")]
    ClipPlayer _charaThumbnailAnimation = null!;

    /// <summary>The subscriptions to the current courier. They end when another one takes the place.</summary>
    readonly CompositeDisposable _binding = [];
    Dictionary<string, Sprite> _expressions = [];
    PartyCharacterModel? _model;
    Tween? _shake;

    static BoardModel Board => BoardModel.Instance;

    /// <summary>The courier's place in the party, from 1.</summary>
    public int Index => _id;
    public Vector3 GaugeCenterPosition => _gaugeFillImage.Place.Position;

    public override void Setup()
    {
        _binding.AddTo(this);
        var party = PartyModel.Instance;
        party.PartyChanged.Subscribe(characters => Node.Run(() => OnPartyChanged(characters))).AddTo(this);
        party.PartyShaken.Subscribe(_ => OnPartyAttacked()).AddTo(this);
        party.SkillDeckCutInCued.Subscribe(_ => ShowReaction(Face.Smile, _skillDeckUpAnimation)).AddTo(this);
        if (Node.Scene.Name == SceneNames.RaidInGame) Board.GameOver.Subscribe(_ => SetExpression(Face.Default)).AddTo(this);
    }

    async Task OnPartyChanged(IReadOnlyList<PartyCharacterModel> party)
    {
        if (party.Count == 0) return;
        _binding.Clear();
        while (_characterAreaView.IsActive) await Wait.Frame(Node.Life);
        var model = party.FirstOrDefault(character => character.Index == _id);
        Node.Active = model is not null;
        if (model is not null) Bind(model);
    }

    void Bind(PartyCharacterModel model)
    {
        _model = model;
        foreach (var image in _changeColorImages) image.Show(model.Color);
        if (ResourceLoader.LoadAtlasSprite(InGameResourcePaths.InGameSprites, model.GaugeIconName) is { } icon)
            _typeIconImage.Sprite = icon;
        if (ResourceLoader.LoadAtlasSprite(InGameResourcePaths.InGameSprites, model.DeckBackgroundName) is { } background)
            _backGroundImage.Sprite = background;
        _expressions = ResourceLoader.LoadCharacterCostumeThumbSheet(model.CharacterUniqId).GroupBy(sprite => sprite.Name)
            .ToDictionary(same => same.Key, same => same.Last());
        SetExpression(Face.Default);
        ShowGaugeNow();
        // The previous courier in this place may have left it with a full gauge.
        _charaAnimation.Stop();
        _charaThumbnailAnimation.Stop();

        ReactTo(_charaButton.OnLongClick.Where(_ => Board.IsInputEnabled), _ => OpenStatusPopup());
        ReactTo(model.GaugeCharged, position => ShowGain(position));
        ReactTo(model.GaugeReset, _ => ShowGaugeNow());
        ReactTo(model.IsSelected, isOn => Node.SetLayer(isOn ? "UIAppeal" : "UI"));
        ReactTo(model.SkillState, _ => ApplyStandbyExpression());
        ReactTo(model.Shaken, size =>
        {
            SetExpression(Face.Damage);
            _shake = Node.ShakeBy(size, _shake)?.OnEnd(ApplyStandbyExpression);
        });
        ReactTo(model.SkillRefreshed, _ => ShowShot());
        BindStatus(model);
    }

    void ReactTo<T>(Observable<T> stream, Action<T> reaction) => stream.Subscribe(reaction).AddTo(_binding);

    void ShowShot()
    {
        _charaAnimation.Play("Shot", () => SetExpression(Face.Default));
        _charaThumbnailAnimation.Play("Active");
        SetExpression(Face.Attack);
    }

    /// <summary>Shows the face that suits the state of the skill. With a full gauge, the courier looks eager.</summary>
    void ApplyStandbyExpression()
    {
        switch (_model?.SkillState.CurrentValue)
        {
            case CharacterSkillState.SkillShot:
                _charaThumbnailAnimation.Play("Active");
                SetExpression(Face.Attack);
                break;
            case CharacterSkillState.SkillStart:
                SetExpression(Face.Attack);
                break;
            case CharacterSkillState.None:
                if (_model is { Gauge: >= 1 }) _charaThumbnailAnimation.Play("Wait");
                SetExpression(_model is { Gauge: >= 1 } ? Face.Attack : Face.Default);
                break;
        }
    }

    void SetExpression(string name)
    {
        if (_expressions.TryGetValue(name, out var face)) _charaThumb.Sprite = face;
    }

    /// <summary>Shows the courier's face after an attack on the whole party. The strip as a whole does the shaking.</summary>
    void OnPartyAttacked()
    {
        if (_model is null) return;
        SetExpression(Face.Damage);
        Later.Call(ReactionSeconds, ApplyStandbyExpression, Node);
    }

    void OpenStatusPopup()
    {
        if (_model is null) return;
        var popup = PopupProvider.Instance.Provide<InGameCharaStatusPopup>();
        popup.Setup(_model);
        RaidClock.WaitFor(popup);
    }

    static class Face
    {
        public const string Default = "default", Smile = "smile", Attack = "attack", Damage = "damage";
    }
}
