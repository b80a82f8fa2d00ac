/*
 * Carries what LimitedStoryLister takes from a limited story's row.
 */
namespace Ostra;

public sealed record LimitedStoryDto(int LimitedStoryId, string StoryName, int Priority, string PlayStoryButtonName);
