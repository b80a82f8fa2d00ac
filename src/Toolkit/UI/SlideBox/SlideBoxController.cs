using Shared.Audio;

namespace Shared.UI;

/// <summary>
/// Creates and moves the views of a carousel. Its model decides which view goes where; this class connects buttons, drags and dots to the model.
/// </summary>
public abstract class SlideBoxController<TModel, TData, TView> : Component
    where TModel : SlideBoxModel<TData> where TData : class, ISlideBoxContent where TView : ContentView<TData>
{
    static readonly TimeSpan ClickGuard = TimeSpan.FromSeconds(1);

    protected Button _prevBtn = null!, _nextBtn = null!;
    protected Box _contentRoot = null!;
    LightningTouch? _touch;
    IndicatorView? _indicator;
    protected Template _contentTemplate = null!;
    protected TModel _model = null!;
    List<TView> _contentViews = [];
    bool _canSlide = true;

    public IReadOnlyList<TView> ContentViews => _contentViews;

    /// <summary>Whether the player may page now: allowed, and nothing is sliding.</summary>
    public bool CanSlide => _canSlide && !_contentViews.Exists(view => view.IsPlaying);

    public virtual void Init(TModel model)
    {
        _model = model;
        BindModel();
        BindButtons();
    }

    public virtual void SetForceCanSlide(bool canSlide) => _canSlide = canSlide;

    protected override void OnDestroy() => _model?.StopAutoSlide();

    protected virtual void BindModel()
    {
        _model.OnShow.Subscribe(_ => Show()).AddTo(this);
        _model.OnRefresh.Subscribe(_ => Refresh()).AddTo(this);
        _model.OnReload.Subscribe(_ => ReloadData()).AddTo(this);
        _model.OnSlide.Subscribe(move => _contentViews[move.ViewIndex].Slide(move.From, move.To, move.Immediate)).AddTo(this);
        if (_indicator is { } indicator) _model.IndicatorIndex.Subscribe(indicator.ChangeCell).AddTo(this);
        if (_touch is null) return;
        _touch.EnableDrag();
        _touch.OnDrag.Where(_ => CanSlide).Subscribe(direction =>
        {
            foreach (var view in _contentViews) view.NoteSwipe();
            if (direction == TouchDirection.Right) _model.Prev();
            else if (direction == TouchDirection.Left) _model.Next();
        }).AddTo(this);
    }

    protected virtual void BindButtons()
    {
        Bind(_prevBtn, () => _model.Prev());
        Bind(_nextBtn, () => _model.Next());

        void Bind(Button button, Action page) => button.Clicked.ThrottleFirst(ClickGuard).Where(_ => CanSlide).Subscribe(_ =>
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Select);
            page();
        }).AddTo(this);
    }

    protected virtual void Show()
    {
        foreach (var item in _model.DisplayItems)
        {
            var view = CreateContentView(item);
            view.Slide(2, 2, immediate: true);
            _contentViews.Add(view);
        }
        _indicator?.Init(_model.SourceItems.Count);
        _indicator?.ChangeCell(_model.IndicatorIndex.CurrentValue);
        _model.MoveTo(_model.CurrentIndex.CurrentValue, immediate: true);
        _model.StartAutoSlide();
        _prevBtn.Node.Active = _nextBtn.Node.Active = _model.CanPage;
    }

    protected virtual TView CreateContentView(TData item)
    {
        var view = _contentTemplate.Create<TView>(_contentRoot.Node);
        SetData(view, item);
        return view;
    }

    void SetData(TView view, TData item)
    {
        view.SetData(item, () => _model.Tap(item));
        // Prepare the images now, as the view will slide in later.
        Display.Prepare(view.Node);
    }

    protected virtual void Refresh()
    {
        foreach (var child in _contentRoot.Node.Children.ToArray()) child.Destroy();
        _contentViews = [];
        Show();
    }

    protected virtual void ReloadData()
    {
        for (var i = 0; i < _contentViews.Count; i++) SetData(_contentViews[i], _model.DisplayItems[i]);
    }
}
