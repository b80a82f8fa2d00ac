using Ostra.InGame.Define.Parameter;

namespace Ostra.InGame.View;

/// <summary>A line over the board that describes the latest effect on a courier or enemy.</summary>
public sealed class SubSkillDetailTextView : SimpleViewBase
{
    static readonly TextRim UpRim = new(6, Color.Parse("#a13a12")), DownRim = new(6, Color.Parse("#27548c"));

    Text _text = null!;
    [States("Show")]
    ClipPlayer _animation = null!;

    public override void Setup()
    {
        PartyModel.Instance.SkillDetailShown.Subscribe(detail => Show(detail.DetailText,
            detail.DetailEffectType == SkillDetailEffectType.Up)).AddTo(this);
        BoardModel.Instance.FinalScore.Subscribe(_ => Node.Active = false).AddTo(this);
    }

    void Show(string text, bool isUp)
    {
        if (text.Length == 0) return;
        _text.Value = text;
        _text.Rim = isUp ? UpRim : DownRim;
        _animation.Play("Show");
    }
}
