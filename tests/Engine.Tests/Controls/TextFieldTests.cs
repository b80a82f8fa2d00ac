/*
 * Checks a text field from focus to the end of editing: what it accepts, where the caret goes,
 * what it shows and which text is left. Input.Type and Input.PressKey reach the field that has the
 * focus, and Compose stands for an input method with an unfinished letter. Where a test needs the
 * shown text, it adds a Text below the field's node and reads its Value.
 */
namespace Engine.Tests;

public sealed class TextFieldTests : ControlTest
{
    [Fact]
    public void A_text_field_takes_only_allowed_letters_and_ends_with_a_tap_elsewhere()
    {
        var field = Make<TextField>("name", 0, 0, 200, 50);
        (field.MaxLength, field.Accept) = (4, letter => letter != '!');
        var ended = new List<string>();
        field.Ended.Subscribe(ended.Add);
        Tap(100, 25);
        // The exclamation mark is refused and the limit of 4 drops the last letter, which leaves
        // Pipp, and Backspace makes it Pip. The x typed after the tap elsewhere finds no focused
        // field.
        Input.Type("P!ippo");
        Input.PressKey(Key.Backspace);
        Loop.Step(.1f);
        Tap(400, 500);
        Input.Type("x");
        Loop.Step(.1f);
        Assert.Equal(["Pip"], ended);
        Assert.Equal("Pip", field.Text);
    }

    [Fact]
    public void A_double_click_on_the_button_to_edit_does_not_end_the_editing()
    {
        var field = Make<TextField>("name", 0, 0, 200, 50);
        Make<Button>("rename", 300, 0, 80, 50).Clicked.Subscribe(_ => field.Focus());
        Tap(340, 25);
        // The first tap focuses the field through the button. This second one also falls outside
        // the field, but follows so soon that it counts as part of the same double click. After
        // half a second, a tap outside ends the editing.
        Tap(345, 25);
        Assert.True(field.IsFocused);
        Loop.RunFor(.5f);
        Tap(340, 300);
        Assert.False(field.IsFocused);
    }

    /// <summary>Some screens open with the field focused, and the player still has to see the expected format.</summary>
    [Fact]
    public void The_hint_stays_until_something_is_typed()
    {
        var field = Make<TextField>("month", 0, 0, 200, 50);
        var words = Make<Text>("words", 0, 0, 200, 50, field.Node);
        field.Placeholder = "YYYYMM";
        field.Focus();
        // The bar is the caret, drawn before the hint while the text is empty and after the typed
        // letter later.
        Assert.Equal("|YYYYMM", words.Value);
        Input.Type("1");
        Loop.Step(.1f);
        Assert.Equal("1|", words.Value);
    }

    [Fact]
    public void Surrogate_pairs_are_never_cut_in_half()
    {
        var field = Make<TextField>("name", 0, 0, 200, 50);
        field.Focus();
        // This letter takes two chars. Left and Right must pass both at once, or the a or b would
        // land between them.
        Input.Type("😀");
        Input.PressKey(Key.Left);
        Input.Type("a");
        Input.PressKey(Key.Right);
        Input.Type("b");
        // The text is 4 chars long, so one is still free. The letter needs two and is refused
        // whole. With a limit of 2, the assigned text of 3 chars is likewise cut back to the a.
        field.MaxLength = 5;
        Input.Type("😀");
        Assert.Equal("a😀b", field.Text);
        field.MaxLength = 2;
        field.Text = "a😀";
        Assert.Equal("a", field.Text);
    }

    [Fact]
    public void Tab_moves_to_the_next_interactable_field_and_wraps_around()
    {
        TextField[] fields = [.. Enumerable.Range(0, 4).Select(i => Make<TextField>($"{i}", 0, 60 * i, 200, 50))];
        fields[2].Interactable = false;
        fields[0].Focus();
        var way = new List<int>();
        foreach (var back in new[] { false, false, false, true, true })
        {
            if (back) Input.PressKey(Key.Shift);
            Input.PressKey(Key.Tab);
            way.Add(Array.IndexOf(fields, TextField.Focused));
        }
        // Field 2 cannot be used and is skipped both ways. Forwards the focus goes from 0 to 1, 3
        // and round to 0; backwards it wraps to 3 and then reaches 1.
        Assert.Equal([1, 3, 0, 3, 1], way);
    }

    [Fact]
    public void Text_that_an_input_method_was_composing_is_kept_once_when_typing_ends()
    {
        var first = Make<TextField>("name", 0, 0, 200, 50);
        var second = Make<TextField>("other", 0, 100, 200, 50);
        var shown = "";
        first.Changed.Subscribe(text => shown = text);
        first.Focus();
        Input.Type("김민");
        first.Compose("수");
        // Changed already includes the letter being composed, before the input method has finished
        // it.
        Assert.Equal("김민수", shown);
        // During composition these keys belong to the input method, so Backspace deletes nothing
        // and Enter does not end the editing.
        Input.PressKey(Key.Backspace);
        Input.PressKey(Key.Enter);
        Assert.True(first.IsFocused);
        second.Focus();
        // Moving the focus has already kept the composed letter in the first field. The input
        // method then delivers it once more, and this late copy must not land in the second field,
        // while the next letter must.
        Input.Type("수");
        Input.Type("이");
        Assert.Equal(("김민수", "이"), (first.Text, second.Text));
        first.Focus();
        Input.Type("!");
        // Escape leaves the field and takes back what was typed since it got the focus.
        Input.PressKey(Key.Escape);
        Assert.Equal((false, "김민수"), (first.IsFocused, first.Text));
    }

    [Fact]
    public void Text_being_composed_is_kept_and_keys_work_again_when_the_window_has_lost_the_focus()
    {
        var field = Make<TextField>("name", 0, 0, 200, 50);
        field.Focus();
        field.Compose("수");
        // KeepComposed turns the unfinished letter into text and ends the composition, so Enter
        // reaches the field again and ends the editing.
        field.KeepComposed();
        Input.PressKey(Key.Enter);
        Assert.Equal((false, "수"), (field.IsFocused, field.Text));
    }

    [Fact]
    public void The_first_click_selects_all_and_the_next_moves_the_caret()
    {
        var field = Make<TextField>("name", 0, 0, 200, 50);
        var words = Make<Text>("words", 0, 0, 200, 50, field.Node);
        // With the text at the left edge, a tap at 1 lies before the first letter and one at 190
        // after the last.
        words.Align = Align.Left;
        field.Accept = letter => letter != '!';
        field.Text = "Pip";
        Tap(100, 25);
        // A refused letter must not delete the selected text. While all is selected, the words are
        // shown without a caret.
        Input.Type("!");
        Assert.Equal((true, "Pip"), (field.IsAllSelected, words.Value));
        Input.Type("Oskar");
        Assert.Equal("Oskar", field.Text);

        Tap(1, 25);
        Assert.Equal(0, field.Caret);
        Tap(190, 25);
        Assert.Equal(5, field.Caret);
        var (low, high, caret) = field.ScreenArea!.Value;
        Assert.True(low.X < caret.X && caret.X < high.X);
        field.SelectAll();
        Input.PressKey(Key.Backspace);
        Assert.Equal("", field.Text);
    }
}
