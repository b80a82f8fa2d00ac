using Ostra.Data;
using Ostra.Desktop;
using Ostra.OutGame.DataMigration;
using Ostra.OutGame.Title;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class DataMigrationTests : GameTest
{
    [Fact]
    public void A_game_moves_to_another_device_with_the_id_and_the_password_that_the_old_one_shows()
    {
        SkipFirstSteps();
        StatusAPI.SetExp(321);
        OpenMigration();
        var player = AccountAPI.GetDisplayableUserId();
        Tap<CommonButton>("_createButton");
        TickAll();
        WaitUntil("the password is there", () => Find<DataMigrationPutMigrationDataResultPopup>() is not null);
        var (id, password, _) = DataMigrationStore.Instance.OwnMigrationData.CurrentValue;

        Settings.DeleteAll();
        RecordStore.Instance.Release();
        File.Delete(new DatabaseLocation().FilePath);
        Restart();
        SkipFirstSteps();
        OpenMigration();
        Assert.NotEqual(player, AccountAPI.GetDisplayableUserId());
        Write("_inputUserId", id);
        Write("_inputPassword", "wrong");
        Tap<CommonButton>("_migrateButton");
        WaitUntil("the wrong password is refused", () => Find<DataMigrationErrorPopup>() is not null);
        Loop.RunFor(.5f);
        Tap<CommonButton>("_yesButton");
        WaitUntil("the popup has gone", () => Find<DataMigrationErrorPopup>() is null);

        Write("_inputUserId", id);
        Write("_inputPassword", password);
        Tap<CommonButton>("_migrateButton");
        TickAll();
        WaitUntil("the game has moved in", () => Find<DataMigrationSuccessPopup>() is not null);
        AnswerFirstQuestions();
        Loop.RunFor(.5f);
        Tap<CommonButton>("_yesButton");
        WaitUntil("the title comes anew", () => !Scenes.IsLoaded(SceneNames.OutGameDataMigration));
        Loop.RunFor(2);
        TapToStart();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        Assert.Equal(player, AccountAPI.GetDisplayableUserId());
        Assert.Equal(321, StatusAPI.GetExp());
    }

    static void OpenMigration()
    {
        Scenes.Load(SceneNames.OutGameTitle);
        WaitUntil("the title waits for a tap", () => Find<BootViewSetting>() is { TapBlocker.Active: false });
        Tap(Find<BootViewSetting>()!.TitleMenuButton);
        WaitUntil("the menu is open", () => Find<TitleMenuPopup>() is not null);
        Tap<CommonButton>("_dataMigration");
        WaitUntil("the terms are there", () => Find<DataMigrationAgreementPopup>() is not null);
        Loop.RunFor(.5f);
        var terms = Find<ScrollArea>("_scrollView")!;
        terms.Offset = terms.Range;
        Tap<CommonButton>("_agreeButton");
        WaitUntil("both ways are offered", () => Find<DataMigrationPopup>() is not null);
        Loop.RunFor(.5f);
    }

    static void TickAll()
    {
        WaitUntil("warnings are there", () => Find<DataMigrationConfirmWithCheckBoxPopup>() is not null);
        Loop.RunFor(.5f);
        var popup = Find<DataMigrationConfirmWithCheckBoxPopup>()!;
        foreach (var box in popup.Node.All<Toggle>().Where(box => box.Node.IsActive).ToList())
        {
            Assert.False(((CommonButton)popup.YesButtonInput).GetInteractable());
            Tap(box);
        }
        Tap<CommonButton>("_confirmButton");
    }

    static void Write(string field, string text)
    {
        Tap<TextField>(field);
        Input.Type(text);
    }
}
