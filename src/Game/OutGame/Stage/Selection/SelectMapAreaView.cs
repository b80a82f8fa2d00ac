/*
 * Draws one area as a group of district buttons and scales the group to its page.
 * SelectMapAreaView.Setup matches each child node to a map by the number in its name, gives its
 * SelectMapButton the player's entry for that map, or null, and then fits the visible districts to
 * the parent's box. A tap on a button goes through GoTo, which the list of maps abroad uses too.
 */
using System.Globalization;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>The districts of an area, placed as on a map. Each node is named after the map of its district: "map_7".</summary>
public sealed class SelectMapAreaView : Component
{
    public void Setup(AreaEntry area)
    {
        foreach (var button in Node.Children.Select(child => child.Get<SelectMapButton>()).OfType<SelectMapButton>())
        {
            // Takes what follows the first underscore, so "map_7" gives 7. A button node whose
            // name doesn't end in a number after that makes the parse throw.
            var map = int.Parse(button.Node.Name[(button.Node.Name.IndexOf('_') + 1)..], CultureInfo.InvariantCulture);
            // Some nodes don't belong to a district of this area.
            button.Node.Active = area.ResourceMapIds.Contains(map);
            // No entry for the map means that the district is drawn as locked.
            button.Setup(map, area.Maps.FirstOrDefault(entry => entry.ResourceMapId == map));
        }
        // Comes after the loop, because only the districts left active are measured.
        FillPage();
    }

    /// <summary>Scales the districts so that they fill the page.</summary>
    void FillPage()
    {
        var corners = Node.Children.Where(child => child.Active).SelectMany(CornersOf).ToArray();
        // With no visible district or no parent box there is nothing to measure against, and the
        // scale stays as it is.
        if (corners.Length == 0 || Node.Parent?.Box is not { } page) return;
        var min = corners.Aggregate(Vector2.Min);
        var max = corners.Aggregate(Vector2.Max);
        // The smaller ratio keeps both directions inside the page. Corners from (-100, -50) to
        // (300, 150) span 400 by 200; on a page of 800 by 600 the ratios are 2 and 3, so the scale
        // is 2.
        var scale = Math.Min(page.Width / (max.X - min.X), page.Height / (max.Y - min.Y));
        Place.LocalScale = new(scale, scale, 1);
        // Moves the middle of the districts to the origin. In the same example the middle is (100,
        // 50), so the position is (-200, -100).
        Place.LocalPosition = new(-(min + max) / 2 * scale, 0);

        static Vector2[] CornersOf(Node district)
        {
            var place = district.Place.LocalPosition;
            var rect = district.Box!.Rect;
            return [new Vector2(place.X, place.Y) + rect.Min, new Vector2(place.X, place.Y) + rect.Max];
        }
    }
}

/// <summary>One district: how far the player is there.</summary>
public sealed class SelectMapButton : Component
{
    CommonButton _button = null!;
    Image _backgroundImage = null!;
    Text _numberText = null!, _nameText = null!, _clearStageCountText = null!, _sRankClearStageCountText = null!;
    Node _lockIcon = null!, _arrowIcon = null!, _clearIcon = null!, _completeIcon = null!, _crownIcon = null!, _status = null!;

    /// <summary>Null if the player hasn't come there yet.</summary>
    public MapEntry? Entry { get; private set; }

    public void Setup(int map, MapEntry? entry)
    {
        Entry = entry;
        var color = entry switch
        {
            null => "gray",
            { IsCurrentMap: true } => "orange",
            _ => "pink",
        };
        _backgroundImage.Sprite = ResourceLoader.LoadHomeMapAreaSprite($"map_{map:D4}_{color}");
        _lockIcon.Active = entry is null;
        _status.Active = entry is not null;
        _button.Setup(SoundCatalogue.Se.Pop);
        _button.SetInteractable(entry is not null);
        // A locked district needs no texts and no tap handler; the lock icon and the gray picture
        // are already set.
        if (entry is null) return;
        _numberText.Value = $"{entry.Number}";
        _nameText.Value = entry.MapName;
        _clearStageCountText.Value = $"{entry.ClearedCount}/{entry.StageCount}";
        _sRankClearStageCountText.Value = $"{entry.SRankCount}/{entry.StageCount}";
        var isAllS = entry.SRankCount >= entry.StageCount;
        _arrowIcon.Active = entry.IsCurrentMap;
        _crownIcon.Active = entry.AllSecretsS;
        _completeIcon.Active = isAllS;
        // The clear icon gives way to the complete icon, so at most one of the two shows.
        _clearIcon.Active = !isAllS && entry.ClearedCount >= entry.StageCount;
        _button.OnClickOnce.Subscribe(_ => GoTo(entry.FrontierStageId)).AddTo(this);
    }

    internal static void GoTo(int stageId)
    {
        // The action carries the stage to the loading screen's side before the move to its map
        // begins.
        EventBus.Instance.Publish(new SaveLoadingCountryAction(stageId));
        Map.MapFieldView.GoToMapOf(stageId);
    }
}
