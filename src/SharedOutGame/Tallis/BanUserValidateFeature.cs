/*
 * Reads the user id and ban lists from the adapter at each check, so Initialize has to come first;
 * BanUserValidator compares them.
 */
using SharedOutGame.Common;

namespace SharedOutGame.Tallis;

public sealed class BanUserValidateFeature(IOutGameLogger? logger) : IBanUserValidateFeature
{
    readonly BanUserValidator _validator = new(logger);
    IBanUserAdapter _adapter = null!;

    public void Initialize(IBanUserAdapter adapter) => _adapter = adapter;
    public bool ValidateBanUser() => _validator.Validate(_adapter.UserId, _adapter.BanListSources);
}
