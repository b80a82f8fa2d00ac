namespace Ostra;

/// <summary>The steps of the first run as they are reported. Their names are part of the events.</summary>
public enum TutorialAnalyticsStep
{
    None = 0, Term = 1, ResourceDownload = 2, Story = 3, InputUserName = 4, StartArea = 5, MapCharaLine = 6, Stage1_1 = 7, Stage1_2 = 8,
    Stage1_3 = 9, GachaCharacter = 10, GachaSupport = 11, DeckEdit = 12, Complete = 13,
}
