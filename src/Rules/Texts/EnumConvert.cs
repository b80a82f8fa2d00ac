namespace Ostra;

/// <summary>Converts texts in master data to enum members, and unknown ones to the default value. Where master data has numbers, a cast is enough.</summary>
public static class EnumConvert
{
    public static ItemType ToItemType(string text) => To<ItemType>(text);
    public static FurnitureSize ToSizeClass(string text) => To<FurnitureSize>(text);
    public static TrainingStageKind ToTrainingStageKind(string text) => To<TrainingStageKind>(text);
    public static HideoutActionType ToHideoutActionType(string text) => To<HideoutActionType>(text);

    public static T To<T>(string text) where T : struct, Enum => EnumText.TryParseDefined<T>(text, out var value) ? value : default;
}
