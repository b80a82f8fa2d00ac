namespace Ostra.InGame;

/// <summary>A boss enters with its own picture. Number and label give its level in an event; 0 and empty if it has none.</summary>
public readonly record struct BossAppearance(int CharacterUniqId, int EventNumber, string EventLabel);

/// <summary>A boss enters with a picture and a voice made for this stage.</summary>
public readonly record struct BossIntroduction(int CharacterUniqId, string ImageId, string VoiceId, int EventNumber, string EventLabel);
