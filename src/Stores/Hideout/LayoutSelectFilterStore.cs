/*
 * Passes sort and filter choices for the placement lists over the event bus to a store that holds
 * the current ones. The static methods only publish an action, which has an effect once
 * RegisterActions has subscribed the store's handlers. Each setter's handler hands the choice to
 * ConditionalAPI and then updates the store's own property. Initializing the hideout replaces both
 * properties with what HideoutListSettingsAPI returns.
 */
using Shared.Utility;

namespace Ostra.Stores;

public sealed record SetFurnitureListConditionAction(FurnitureListCondition Condition);
public sealed record SetFurnitureOrderAction(SortOrder Order);
public sealed record SetBackgroundOrderAction(SortOrder Order);

public static class LayoutSelectFilterActions
{
    public static void SetCondition(FurnitureListCondition condition) =>
        EventBus.Instance.Publish(new SetFurnitureListConditionAction(condition));
    public static void SetFurnitureOrder(SortOrder order) => EventBus.Instance.Publish(new SetFurnitureOrderAction(order));
    public static void SetBackgroundOrder(SortOrder order) => EventBus.Instance.Publish(new SetBackgroundOrderAction(order));
}

/// <summary>Remembers how the player sorts and filters the lists of what can be placed.</summary>
public sealed class LayoutSelectFilterStore : LazySingleton<LayoutSelectFilterStore>, IStore
{
    public FurnitureListCondition Condition { get; private set; } = new(SortOrder.Ascending, FurnitureSortType.Acquisition, [], [], []);
    public SortOrder BackgroundOrder { get; private set; }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<InitializeHideoutAction>(OnInitialize);
        bus.Register<SetFurnitureListConditionAction>(OnSetCondition);
        bus.Register<SetFurnitureOrderAction>(OnSetFurnitureOrder);
        bus.Register<SetBackgroundOrderAction>(OnSetBackgroundOrder);
    }

    void OnInitialize(InitializeHideoutAction action)
    {
        // Uses the owned furniture as LocationData holds it when the action is handled, so that
        // data has to be there first.
        Condition = HideoutListSettingsAPI.BuildSettings(HideoutServices.LocationData.OwnedFurnitures.Values);
        BackgroundOrder = HideoutListSettingsAPI.GetBackgroundOrder();
    }

    void OnSetCondition(SetFurnitureListConditionAction action)
    {
        // Runs before the assignment, so if it throws, Condition keeps its old value.
        ConditionalAPI.SetHideoutConditional(action.Condition);
        Condition = action.Condition;
    }

    void OnSetFurnitureOrder(SetFurnitureOrderAction action)
    {
        ConditionalAPI.SetHideoutFurnitureOrder((int)action.Order);
        // Replaces only the order; the sort type and the lists carry over from the current
        // condition.
        Condition = Condition with { Order = action.Order };
    }

    void OnSetBackgroundOrder(SetBackgroundOrderAction action)
    {
        ConditionalAPI.SetHideoutBackgroundOrder((int)action.Order);
        BackgroundOrder = action.Order;
    }
}
