namespace Ostra;

/// <summary>The pictures of the maps in Old Harbour and the Second Lap are numbered by prefecture, from 1 to 47.</summary>
public static class Prefectures
{
    static readonly string[] Names =
    [
        "北海道", "青森", "岩手", "宮城", "秋田", "山形", "福島", "東京", "茨城", "栃木", "群馬", "埼玉", "千葉", "神奈川", "新潟", "富山", "石川", "福井", "山梨", "長野", "岐阜",
        "静岡", "愛知", "京都",
        "大阪", "三重", "滋賀", "兵庫", "奈良", "和歌山", "鳥取", "島根", "岡山", "広島", "山口", "徳島", "香川", "愛媛", "高知", "福岡", "佐賀", "長崎", "大分", "熊本",
        "宮崎", "鹿児島", "沖縄",
    ];

    const int FirstArea = 4000101;

    // Prefecture numbers by map of the Second Lap, starting with FirstArea
    static readonly int[] PrefecturesByArea =
    [
        40, 41, 42, 43, 45, 44, 46, 47, 1, 36, 37, 38, 39, 6, 4, 3, 5, 2, 7, 31, 32, 33, 34, 35, 24, 25, 26, 27, 28, 29, 30, 15, 16, 17,
        18, 19, 20, 21, 22, 23, 8, 12, 9, 10, 11, 14, 13,
    ];

    /// <summary>Returns 0 if there is no prefecture of this name.</summary>
    public static int PrefectureNumberOf(string? name) => Array.IndexOf(Names, name) + 1;

    /// <param name="id">The id of a map of the Second Lap, or already a prefecture's number.</param>
    public static int PrefectureOfArea(int id) => id is >= 1 and <= 47 ? id : PrefecturesByArea.ElementAtOrDefault(id - FirstArea);
}
