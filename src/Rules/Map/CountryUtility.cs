namespace Ostra;

public static class CountryUtility
{
    /// <param name="id">Of a stage, a map or an area: each begins with the number of its country.</param>
    public static CountryType CountryOf(int id) => (CountryType)StageMasterAPI.GetCountry(id);
}
