namespace Ostra;

/// <summary>Members that master data names by text; what is unknown counts as none. Numbers are simply cast.</summary>
public static class EnumConvert
{
    public static ItemType ToItemType(string text) => To<ItemType>(text);
    public static FurnitureSize ToSizeClass(string text) => To<FurnitureSize>(text);
    public static TrainingStageKind ToTrainingStageKind(string text) => To<TrainingStageKind>(text);
    public static HideoutActionType ToHideoutActionType(string text) => To<HideoutActionType>(text);

    public static T To<T>(string text) where T : struct, Enum => EnumText.TryParseDefined<T>(text, out var value) ? value : default;
}
