namespace Engine;

/// <summary>One line that the player types. Only one field has the keyboard at a time.</summary>
public sealed partial class TextField : Control, IPointerTarget
{
    const double LateDeliverySeconds = .5;

    Subject<Unit>? _selected;
    Subject<string>? _ended, _changed;
    string _text = "";
    int _caret;
    string _textBeforeEditing = "";
    (Vector2 At, double Time) _lastFocus;
    static (string Text, double Until) _insertedEarly;

    /// <summary>The field that receives typed text, or null. The host only shows the system's input method while there is one.</summary>
    public static TextField? Focused { get; private set; }

    public string Text
    {
        get => _text;
        set
        {
            value = Truncate(value ?? "", MaxLength);
            if (_text == value) return;
            _text = value;
            _caret = Math.Min(_caret, value.Length);
            IsAllSelected = false;
            ShowText();
            _changed?.OnNext(value);
        }
    }

    public string Placeholder { get; set { field = value; ShowText(); } } = "";

    /// <summary>The maximum number of characters. By default more than any field needs: a very long text, pasted by mistake, would freeze the game.</summary>
    public int MaxLength { get; set; } = 100;

    /// <summary>Returns false for characters that can't be typed.</summary>
    public Func<char, bool>? Accept { get; set; }

    /// <summary>The index at which typed text is inserted.</summary>
    public int Caret => _caret;

    /// <summary>Letters that an input method is still composing at the caret.</summary>
    public string Composing { get; private set; } = "";

    public bool IsFocused => Focused == this;

    /// <summary>Whether the whole text is selected, so that typing replaces it.</summary>
    public bool IsAllSelected { get; private set; }

    public Observable<Unit> Selected => _selected ??= new Subject<Unit>().AddTo(this);

    /// <summary>Emits the text whenever it changes, including letters that an input method is still composing.</summary>
    public Observable<string> Changed => _changed ??= new Subject<string>().AddTo(this);

    /// <summary>
    /// Emits the text when editing ends, for whatever reason: Enter, Escape, a tap elsewhere, another field, or the field has become inactive.
    /// </summary>
    public Observable<string> Ended => _ended ??= new Subject<string>().AddTo(this);

    public void Focus()
    {
        if (IsFocused || !Enabled || !IsInteractable || !Node.IsActive) return;
        Focused?.End();
        Focused = this;
        _textBeforeEditing = _text;
        _lastFocus = (Input.Position, Time.RealNow);
        SelectAll();
        _selected?.OnNext(Unit.Default);
    }

    /// <summary>Focuses the field in the next frame. For screens that are just opening, so that the player can type at once.</summary>
    public void FocusInNextFrame() => Node.Run(async () =>
    {
        await Wait.Frame(Node.Life);
        Focus();
    });

    public void SelectAll()
    {
        _caret = _text.Length;
        IsAllSelected = _text.Length > 0;
        ShowText();
    }

    public void End()
    {
        if (!IsFocused) return;
        Focused = null;
        IsAllSelected = false;
        KeepComposed();
        ShowText();
        _ended?.OnNext(_text);
    }

    /// <summary>Inserts the text that an input method is still composing. For when that is about to stop, because the field or the window loses the focus.</summary>
    public void KeepComposed()
    {
        if (Composing.Length == 0) return;
        // Some input methods deliver this text only after the focus is lost, others never do. So insert it here, and ignore it if it is delivered soon after.
        _insertedEarly = (Composing, Time.RealNow + LateDeliverySeconds);
        Insert(Composing);
    }

    /// <summary>Shows text that an input method is still composing.</summary>
    public void Compose(string text)
    {
        if (text == Composing) return;
        if (IsAllSelected && text.Length > 0) Text = "";
        Composing = text;
        ShowText();
        _changed?.OnNext(_text.Insert(_caret, Allowed(text)));
    }

    protected internal override void OnHide()
    {
        base.OnHide();
        End();
    }

    internal static void Reset()
    {
        Focused = null;
        _insertedEarly = default;
    }

    /// <summary>Inserts finished text into the focused field, unless <see cref="KeepComposed"/> has just inserted the same text itself.</summary>
    internal static void InsertIntoFocused(string text)
    {
        var (inserted, until) = _insertedEarly;
        _insertedEarly = default;
        if (inserted != text || Time.RealNow > until) Focused?.Insert(text);
    }

    internal static void EndIfPressedElsewhere(Vector2 at)
    {
        if (Focused is not { } field) return;
        // The second half of a double click on a button that has focused the field doesn't end the editing.
        if (Time.RealNow - field._lastFocus.Time < Input.DoubleClickSeconds && Vector2.Distance(field._lastFocus.At, at) < Pointers.FingerWidth) return;
        if (!field.IsAlive() || field.Node.ShownBy is not { } camera || !field.Box.Contains(at, camera)) field.End();
    }

    internal void Insert(string text)
    {
        Composing = "";
        var letters = Allowed(text);
        if (IsAllSelected && letters.Length > 0) Text = "";
        letters = Truncate(letters, Math.Max(0, MaxLength - _text.Length));
        var caret = _caret + letters.Length;
        Text = _text.Insert(_caret, letters);
        _caret = Math.Min(caret, _text.Length);
        ShowText();
    }

    string Allowed(string text) => string.Concat(text.Where(letter => !char.IsControl(letter) && Accept?.Invoke(letter) != false));

    internal void Press(Key key)
    {
        switch (key)
        {
            case Key.Escape:
                Text = _textBeforeEditing;
                End();
                return;
            case Key.Enter:
                End();
                return;
            case Key.Tab:
                NeighbourField(Input.Key(Key.Shift) ? -1 : 1)?.Focus();
                return;
            case Key.Backspace or Key.Delete when IsAllSelected:
                Text = "";
                break;
            case Key.Backspace when _caret > 0:
                var end = _caret;
                _caret = PreviousCaret;
                Text = _text.Remove(_caret, end - _caret);
                break;
            case Key.Delete when _caret < _text.Length:
                Text = _text.Remove(_caret, NextCaret - _caret);
                break;
            case Key.Left: MoveCaret(IsAllSelected ? 0 : PreviousCaret); break;
            case Key.Right: MoveCaret(NextCaret); break;
            case Key.Home: MoveCaret(0); break;
            case Key.End: MoveCaret(_text.Length); break;
        }
        ShowText();
    }

    /// <summary>Returns the next or previous field under the nearest parent that has several. After the last one comes the first.</summary>
    TextField? NeighbourField(int step)
    {
        for (var around = Node.Parent; around is not null; around = around.Parent)
        {
            var fields = around.All<TextField>().Where(field => field.Node.IsActive && field is { Enabled: true, IsInteractable: true }).ToArray();
            if (fields.Length > 1) return fields[(Array.IndexOf(fields, this) + step + fields.Length) % fields.Length];
        }
        return null;
    }

    void MoveCaret(int caret)
    {
        _caret = caret;
        IsAllSelected = false;
    }

    // Some letters are two characters, and the caret never stands between them.
    int PreviousCaret => Math.Max(0, _caret - (_caret > 1 && char.IsSurrogatePair(_text, _caret - 2) ? 2 : 1));
    int NextCaret => Math.Min(_text.Length, _caret + (_caret + 1 < _text.Length && char.IsSurrogatePair(_text, _caret) ? 2 : 1));

    /// <summary>Returns the start of a text, up to this many characters, without cutting a letter in two.</summary>
    static string Truncate(string text, int length)
    {
        if (text.Length <= length) return text;
        var cutsLetter = length > 0 && char.IsHighSurrogate(text[length - 1]);
        return text[..(cutsLetter ? length - 1 : length)];
    }

    bool IPointerTarget.Listens(PointerKind kind) => kind is PointerKind.Down or PointerKind.Up or PointerKind.Click;

    void IPointerTarget.Handle(PointerEvent e)
    {
        if (e.Kind != PointerKind.Click) return;
        if (!IsFocused) Focus();
        else if (Composing.Length == 0)
        {
            MoveCaret(CaretAt(e.Position));
            ShowText();
        }
    }
}
