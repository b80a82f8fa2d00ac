namespace Ostra.InGame;

static class BuffLists
{
    public static bool Has(this ObservableList<IBuffModel> buffs, BuffType type)
    {
        foreach (var buff in buffs)
            if (buff.Type == type) return true;
        return false;
    }

    /// <summary>Counts every buff down at the end of a turn, and removes those that have expired.</summary>
    public static void TickAll(this ObservableList<IBuffModel> buffs)
    {
        for (var i = 0; i < buffs.Count;)
        {
            buffs[i].Tick();
            if (buffs[i].IsExpired) buffs.RemoveAt(i);
            else i++;
        }
    }
}
