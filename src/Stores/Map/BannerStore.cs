using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The banners of the home screen.</summary>
public sealed class BannerStore : LazySingleton<BannerStore>
{
    readonly ReactiveProperty<IReadOnlyList<BannerEntity>> _allBannerEntities = new([]);

    public ReadOnlyReactiveProperty<IReadOnlyList<BannerEntity>> AllBannerEntities => _allBannerEntities;

    public void Initialize(BannerPlace place) => _allBannerEntities.Value = BannerAPI.GetShownBannerEntities((int)place);
}
