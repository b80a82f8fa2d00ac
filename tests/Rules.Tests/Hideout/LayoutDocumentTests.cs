/*
 * Tests how a hideout room is written to JSON and read back. Room builds a document with texts
 * that need escaping, and Describe turns a document into plain text for comparison.
 * LayoutSerializerRegistry writes version 4.0.0 and also reads what the serializers V1 to V3
 * write. Input that it cannot read has to end in a FormatException.
 */
namespace Ostra;

public sealed class LayoutDocumentTests : RulesTest
{
    /// <summary>
    /// The 750 milliseconds do not survive, because dates are stored to the second. Thing formats
    /// them the same way, so the comparison still holds.
    /// </summary>
    static readonly DateTime Since = new(2024, 3, 5, 7, 4, 9, 750);

    /// <summary>
    /// The "&amp;" in the text checks the escaping. Nap takes the type as a parameter so that the
    /// test of earlier formats can pass one that they treat differently.
    /// </summary>
    static HideoutAction Nap(HideoutActionType type, int id = 3) =>
        new(id, true, false, type, new(2, 10, "Raise both to level 10."), [4, 5], "Put Juno on a seat & wait", "Long nap");

    static HideoutLayoutDocument Room(HideoutActionType type = HideoutActionType.OnFurniture)
    {
        var status = new CharacterStatusDto(12, 50, 3400, 900, 800, 1000, Rarity.Star2, PieceColor.Purple, 1);
        // The space, slash, accents and empty pair tag are there to be escaped and restored. The
        // released action has id 4 and the other id 3, so swapped lists would show in the text.
        var juno = new OwnedCharacter(4, 1, 1, true, "a b/c", "", "Été", Since, status, [Nap(type)], [Nap(type, id: 4)]);
        // The plus sign has to come back as a plus, although the escaped form uses "+" for a
        // space.
        var dressed = new OwnedAnotherCostume(401, 1, 1, false, "Juno", "Dag", "Summer + sea", Since, status, [], []);
        return new(
            [new(juno, "1_4", "2_1_x_1", (2, 0), "OnFurniture")], [new(new(1, 3, 2, true, "Dockside", Since, FurnitureSize.Medium), "2_1_x", (12, 8))],
            new(new OwnedBackground(2, 1, 1, true, "Roofs", Since)), [new(dressed, "3_401", "", (20, 5), "Empty")]);
    }

    /// <summary>
    /// Lists compare by reference, so two equal rooms would not count as equal; their text does. A
    /// new field has to be added to these helpers, or its loss would go unnoticed.
    /// </summary>
    static string Describe(HideoutLayoutDocument room) => string.Join('\n', [
        .. room.Characters.Select(placed => Courier(placed.Owned, placed.LayoutId, placed.ParentLayoutId, placed.AnchorIndex, placed.PoseState)),
        .. room.Furnitures.Select(placed => $"{placed.LayoutId} {placed.AnchorIndex} {placed.Owned.Size} {Thing(placed.Owned)}"), Thing(room.Background!.Owned),
        .. room.AnotherCostumes.Select(placed => Courier(placed.Owned, placed.LayoutId, placed.ParentLayoutId, placed.AnchorIndex, placed.PoseState)),
    ]);

    static string Courier(OwnedCharacterResource owned, string id, string parent, CellIndex anchor, string pose) =>
        $"{id} on '{parent}' {anchor} {pose} {owned.Status} {owned.PairCharacterTag}|{owned.SkinTag} "
        + $"{string.Join(',', owned.Actions.Concat(owned.ReleasedActions).Select(Move))} {Thing(owned)}";

    static string Move(HideoutAction action) =>
        $"{action.ActionId} {action.IsReleased} {action.IsKnownAction} {action.CharacterActionType} {action.Condition} "
        + $"{string.Join('+', action.CharacterIds)} {action.ActivateConditionsText} {action.ActionTitle}";

    static string Thing(OwnedResource owned) =>
        $"{owned.Category} {owned.ResourceId} {owned.LayoutLimitCount} {owned.OwnedCount} {owned.IsCognized} {owned.Tag} "
        + TimeUtility.FormatDate(owned.AcquisitionAt);

    [Fact]
    public void A_room_can_be_serialized_for_visitors_without_loss()
    {
        var json = LayoutSerializerRegistry.Serialize(Room());
        Assert.StartsWith("""
            {"header":{"version":"4.0.0"},"restore_characters":[{"parent_layout_id":"2_1_x_1","layout_id":"1_4","anchor_index_x":2,
            """, json);
        // Tags are stored URL-encoded, with a space as "+" and lower-case hex digits, while dates
        // have no leading zeros in month, day and hour.
        Assert.Contains("\"tag\":\"a+b%2fc\",\"acquisition_at\":\"2024-3-5 7:04:09\"", json);
        Assert.Equal(Describe(Room()), Describe(LayoutSerializerRegistry.Deserialize(json)));

        // A room without couriers, furniture or costumes must survive as well, with its default
        // background.
        var empty = LayoutSerializerRegistry.Deserialize(LayoutSerializerRegistry.Serialize(HideoutLayoutDocument.CreateDefault()));
        Assert.Equal((0, 0, 0), (empty.Characters.Count, empty.Furnitures.Count, empty.AnotherCostumes.Count));
        Assert.Equal((1, "default"), (empty.Background!.Owned.ResourceId, empty.Background.Owned.Tag));
    }

    [Fact]
    public void Rooms_in_earlier_formats_can_still_be_read()
    {
        // Each earlier serializer writes the room in its own format, and the registry then has to
        // find the right reader from the text alone.
        LayoutSerializer[] earlier = [new LayoutSerializerV1(), new LayoutSerializerV2(), new LayoutSerializerV3()];
        var read = earlier.Select(version => LayoutSerializerRegistry.Deserialize(version.Serialize(Room((HideoutActionType)7)))).ToArray();

        // V1 does not keep the pose, so it is read as Empty.
        Assert.Equal(["Empty", "OnFurniture", "OnFurniture"], read.Select(room => room.Characters.Single().PoseState));
        // Only V3 of these carries the other costumes; the first two lose them without failing.
        Assert.Equal([0, 0, 1], read.Select(room => room.AnotherCostumes.Count));
        // V1 returns the type 7 unchanged, while V2 and V3 return OnFurniture for it.
        Assert.Equal([(HideoutActionType)7, HideoutActionType.OnFurniture, HideoutActionType.OnFurniture],
            read.Select(room => room.Characters.Single().Owned.Actions.Single().CharacterActionType));
        Assert.All(read, room =>
        {
            var courier = room.Characters[0].Owned;
            Assert.Equal(("Été", "", "a b/c", 2), (courier.SkinTag, courier.PairCharacterTag, courier.Tag, room.Background!.Owned.ResourceId));
        });
    }

    [Fact]
    public void A_room_without_costumes_can_be_read_and_a_broken_one_is_refused()
    {
        var json = LayoutSerializerRegistry.Serialize(Room());
        // Cuts the JSON before the costumes and closes the object again, so it stays valid but
        // lacks that list. The missing list is read as empty.
        var cut = LayoutSerializerRegistry.Deserialize(json[..json.IndexOf(",\"restore_another_costume\"", StringComparison.Ordinal)] + "}");
        Assert.Equal((1, 1, 0), (cut.Characters.Count, cut.Furnitures.Count, cut.AnotherCostumes.Count));

        // The cases are empty text, text that is not JSON, JSON cut short, an unknown version,
        // another date format, a number in place of a string and a string in place of a number.
        // Each Replace has to find its text: if the written format changes, the JSON stays intact
        // and the test fails.
        foreach (var broken in new[]
                 {
                     "", "no json", json[..200], json.Replace("4.0.0", "5.0.0"), json.Replace("2024-3-5 7:04:09", "2024/03/05"),
                     json.Replace("\"layout_id\":\"1_4\"", "\"layout_id\":14"),
                     json.Replace("\"anchor_index_x\":2,", "\"anchor_index_x\":\"2\","),
                 })
            Assert.Throws<FormatException>(() => LayoutSerializerRegistry.Deserialize(broken));
    }
}
