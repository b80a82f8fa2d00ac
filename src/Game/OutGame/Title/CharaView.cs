namespace Ostra.OutGame.Title;

/// <summary>A courier on the title. Each country has its own place for one.</summary>
public sealed class CharaView : Component
{
    Vector3[] _countryPositions = [];
    Image _charaImage = null!;

    /// <summary>Sets the picture, and moves it to the country's position if there is one.</summary>
    public void SetChara(Sprite? chara, CountryType country)
    {
        _charaImage.Sprite = chara;
        var place = (int)country - 1;
        if (place >= 0 && place < _countryPositions.Length) Place.LocalPosition = _countryPositions[place];
    }
}
