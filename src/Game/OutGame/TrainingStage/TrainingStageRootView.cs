/*
 * Gives the training screen a root view type without additions.
 */
namespace Ostra.OutGame.TrainingStage;

public sealed class TrainingStageRootView : SimpleRootView;
