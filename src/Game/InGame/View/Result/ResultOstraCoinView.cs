
namespace Ostra.InGame.View;

/// <summary>The player's Ostra coins, which count up by what the stage has brought.</summary>
public sealed class ResultOstraCoinView : Component
{
    const float CountUpSeconds = 1;

    Text _beforeValueText = null!, _afterValueText = null!;
    [States("Show")]
    ClipPlayer _animation = null!;
    int _before, _after;
    Tween? _counting;

    public void Setup(int before, int after)
    {
        _before = before;
        _after = after;
        _beforeValueText.Value = _afterValueText.Value = Format(before);
    }

    public async Task Show(CancellationToken cancellation)
    {
        _counting = Tween.Value(_before, _after, CountUpSeconds, coins => _afterValueText.Value = Format(coins)).Of(Node);
        await Wait.Seconds(CountUpSeconds, cancellation);
        await _animation.PlayAsTask("Show", cancellation);
    }

    public void Skip()
    {
        _counting?.Complete();
        _afterValueText.Value = Format(_after);
        _animation.PlayIfNew("Show");
    }

    static string Format(int coins) => $"{coins:N0}";
}
