using System.Linq;

namespace System.Runtime.CompilerServices
{
    internal static class IsExternalInit;   // records need it; .NET Standard 2.0 lacks it
}

namespace Ostra.Data.Generator
{
    internal sealed record Column(string Name, string SqlType, string Constraint, string Default, string DeprecatedBy,
        string StoredAs, string Note)
    {
        public string Property => Names.Pascal(Name);
        public string Type =>
            SqlType switch
            {
                "INTEGER" => "int",
                "LONG" => "long",
                "REAL" => IsConstant ? "double" : "float",
                "BOOLEAN" => "bool",
                _ => "string"
            };
        /// <summary>
        /// Whether this column holds the values of constants. These are read as double, because
        /// some are dates in seconds, which a float would round by up to a minute.
        /// </summary>
        public bool IsConstant => Name == "number";
        /// <summary>The suffix of the Get and Set accessors for this type.</summary>
        public string Family =>
            SqlType switch { "INTEGER" => "Int", "LONG" => "Long", "REAL" => "Double", "BOOLEAN" => "Bool", _ => "String" };
    }

    internal sealed record Table(
        string Name, bool IsPlayer, bool IsSingle, bool IsBatch, bool IsSafe, int Divisions, bool IsLogicalDelete,
        string Interfaces, string DivisionColumn, EquatableArray<Column> Columns)
    {
        public string Pascal => Names.Pascal(Name);
        public string Row => Pascal + (IsPlayer ? "Record" : "Entity");
        public string Mapper => Pascal + "Table";
        public string View => Names.SharedViews.TryGetValue(Name, out var shared) ? shared : OwnView;
        public string OwnView => $"I{Row}{(IsPlayer ? "View" : "")}";
        /// <summary>The property that holds the rows. If the table is split into numbered divisions, each of them has its own property.</summary>
        public string Holder(int division) => Pascal + (IsPlayer && IsSingle ? "" : "List") + (division == 0 ? "" : division.ToString());
        public string Field => "_" + char.ToLowerInvariant(Pascal[0]) + Pascal.Substring(1);
        /// <summary>Whether the rows have a period of validity and a minimum client version.</summary>
        public bool HasTermVersion =>
            new[] { "start_date", "end_date", "version_ios", "version_android" }.All(name => Columns.Any(column => column.Name == name));
        public bool HasFlag => IsPlayer && Columns.Any(column => column.Name == "is_logical_deleted");
    }

    /// <summary>A table that a download contains, with its divisions First to Last, or 0 to 0 if it isn't divided.</summary>
    internal sealed record Filling(string Table, int First, int Last);

    /// <summary>A download, and the container that receives its tables. Several downloads can share a container.</summary>
    internal sealed record Category(string Key, string Container, EquatableArray<Filling> Fillings, string Path, int Line)
    {
        /// <summary>The container's property in DataContainers.</summary>
        public string Slot => Container.Replace("MasterContainer", "").Replace("OutGame", "Outgame").Replace("InGame", "Ingame");
        public string Name =>
            Container.Replace("MasterContainer", "") + (char.IsDigit(Key[Key.Length - 1]) ? Key.Substring(Key.Length - 1) : "");
    }

    /// <summary>An error in a declaration, with its line (counted from 0).</summary>
    internal sealed record Problem(string Path, int Line, string Text);
}
