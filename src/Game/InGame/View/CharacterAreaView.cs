namespace Ostra.InGame.View;

/// <summary>The strip with the party's couriers.</summary>
public sealed class CharacterAreaView : SimpleViewBase
{
    List<MyCharaView> _myCharaViews = [];

    public IReadOnlyList<MyCharaView> MyCharaViews => _myCharaViews;
}

/// <summary>One courier of the party with the gauge of its skill.</summary>
public sealed class MyCharaView : SimpleViewBase
{
    int _id;

    /// <summary>Its place in the party, from 1.</summary>
    public int Id => _id;
    public Vector3 GaugeCenterPosition => Place.Position;
}
