namespace Ostra.Data;

/// <summary>Any stored row. Two rows of a table are the same one when their ids are equal.</summary>
public interface IEntity
{
    int Id { get; set; }
}

/// <summary>A row of the player's database.</summary>
public interface IRecord : IEntity;

/// <summary>A row of downloaded master data; it lives in memory only.</summary>
public interface IMasterEntity : IEntity;

/// <summary>A row of a table that is divided, or that flags deleted rows instead of removing them.</summary>
public interface IVariantEntity : IEntity;

/// <summary>A row of a table that is split into divisions, counted from 1.</summary>
public interface IDividedEntity : IVariantEntity
{
    int DivisionIndex { get; set; }
}

/// <summary>A row that is flagged instead of being removed.</summary>
public interface ILogicalDeleteEntity : IVariantEntity
{
    bool IsLogicalDeleted { get; set; }
}
