namespace Ostra.UI;

/// <summary>The red mark that tells of something new behind a button or tab, with or without a number.</summary>
public sealed class Noti : Component
{
    Text? _count;

    public void SetNoti(bool isOn) => Node.Active = isOn;

    public void SetNoti(int count)
    {
        Node.Active = count > 0;
        if (_count is not null)
            _count.Value = count > CommonConstants.GetInt("noti_limit") ? CommonTexts.GetText("noti_limit_over_text") : $"{count}";
    }
}
