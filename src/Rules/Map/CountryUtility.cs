namespace Ostra;

public static class CountryUtility
{
    /// <param name="id">The id of a stage, a map or an area. All of them contain the number of the country.</param>
    public static CountryType CountryOf(int id) => (CountryType)StageMasterAPI.GetCountry(id);
}
