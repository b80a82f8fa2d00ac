/*
 * Tests how StateFile keeps values under string keys in a file, and what is left of them after
 * damage. Most tests write through one StateFile, dispose it, change the file's bytes and open it
 * again, since reading back through a new instance shows what really reached the disk. Others keep
 * one instance open while the file grows, can't be rewritten or is locked by another reader.
 */
using LocalBackend;

namespace LocalBackendTests;

public sealed class StateFileTests : IDisposable
{
    /// <summary>
    /// xUnit creates an instance for each test case, so each gets a directory of its own. Dispose
    /// deletes it together with the files that StateFile puts beside the state.
    /// </summary>
    readonly string _path = Path.Combine(Path.GetTempPath(), "backend-tests", Guid.NewGuid().ToString("N"), "state");

    [Fact]
    public void A_torn_last_line_costs_only_that_line()
    {
        using (var state = new StateFile(_path))
        {
            state.Put("a", 1);
            state.Put("b", 2);
            state.Put("a", 3);
            state.Remove("b");
        }
        // The torn line has the key of a value stored before and no line break at its end. The
        // older 3 must survive, and the next Put must not be glued to the remains.
        File.AppendAllText(_path, "a\t{\"half");

        using (var state = new StateFile(_path))
        {
            Assert.Equal([3], state.Load<int>(""));
            state.Put("c", 4);
        }
        using var again = new StateFile(_path);
        Assert.Equal([3, 4], again.Load<int>(""));
    }

    [Fact]
    public void A_transaction_is_stored_completely_or_not_at_all()
    {
        using (var state = new StateFile(_path))
        {
            state.Put("purse", 1);
            state.InTransaction(() =>
            {
                state.Put("received", true);
                state.Put("purse", 2);
            });
        }
        var whole = File.ReadAllBytes(_path);
        // Cuts the file at each possible length, from nothing to the whole. Wherever the cut
        // falls, the received mark and the purse of 2 must be both there or both missing; a purse
        // of 1 without the mark is fine.
        for (var length = 0; length <= whole.Length; length++)
        {
            File.WriteAllBytes(_path, whole[..length]);
            using var state = new StateFile(_path);
            Assert.Equal(state.Load<bool>("received") is [true], state.Load<int>("purse") is [2]);
        }
    }

    /// <summary>Damage that a power cut or a failing disk can cause.</summary>
    public static TheoryData<string, Action<string>, int[]> Damages => new()
    {
        { "gone", File.Delete, [680, 5] },
        { "empty", path => File.WriteAllBytes(path, []), [680, 5] },
        { "zeros", path => File.WriteAllBytes(path, new byte[File.ReadAllBytes(path).Length]), [680, 5] },
        { "noise", path => File.WriteAllBytes(path, [.. Enumerable.Range(0, 9000).Select(i => (byte)(i * 7))]), [680, 5] },
        { "zeros at the beginning", path => File.WriteAllBytes(path, [.. new byte[12], .. File.ReadAllBytes(path)[12..]]), [700, 5] },
        { "cut short", path => File.WriteAllText(path, File.ReadAllText(path).Split('\n')[0] + "\ntick"), [680, 5] },
        { "half a letter", path => File.WriteAllText(path, File.ReadAllText(path).Replace("700", "7~0")), [680, 5] },
    };

    [Theory]
    [MemberData(nameof(Damages))]
    public void Unreadable_values_are_restored_from_the_last_start(string damage, Action<string> harm, int[] left)
    {
        using (var state = new StateFile(_path))
        {
            state.Put("gems", 600);
            state.Put("gems", 680);
            state.Put("tickets", 5);
            state.Remove("nothing");
        }
        // This second start finds 680 and 5, the values that most kinds of damage fall back to.
        // The 700 is written after it and survives only where its line stays readable.
        using (var state = new StateFile(_path)) state.Put("gems", 700);
        harm(_path);
        var harmed = File.Exists(_path) ? File.ReadAllBytes(_path) : [];
        // The first start repairs the file and reports where it restored from. The next two must
        // find the same values without restoring again.
        for (var start = 0; start < 3; start++)
        {
            using var state = new StateFile(_path);
            Assert.Equal((damage, left[0], left[1]), (damage, state.Load<int>("gems").Single(), state.Load<int>("tickets").Single()));
            Assert.Equal(start == 0, state.RestoredFrom is not null);
        }
        // The damaged bytes are kept once, exactly as they were. If the file was gone or empty,
        // there is nothing to keep.
        var kept = Directory.GetFiles(Path.GetDirectoryName(_path)!, "*.damaged*").Select(File.ReadAllBytes);
        Assert.Equal(harmed.Length > 0 ? [harmed] : [], kept);
    }

    [Fact]
    public void Outdated_lines_are_removed_from_the_state_file()
    {
        using (var state = new StateFile(_path))
        {
            // The notes alone make more than 2,000,000 bytes, so the limit below holds only if
            // replaced values are dropped while writing.
            for (var i = 0; i < 20_000; i++)
            {
                state.Put("note", new string('x', 100));
                state.Put("counter", i);
            }
        }

        Assert.True(new FileInfo(_path).Length < 300_000);
        using var again = new StateFile(_path);
        Assert.Equal([19_999], again.Load<int>("counter"));
    }

    [Fact]
    public void Values_are_still_saved_if_there_is_no_room_to_rewrite_the_file()
    {
        using var state = new StateFile(_path);
        // Each write to /dev/full fails for lack of space. The link takes the name used for the
        // rewritten file, so the rewrite fails while the state file itself can still grow.
        File.CreateSymbolicLink(_path + ".new", "/dev/full");
        for (var i = 0; i < 5000; i++)
        {
            state.Put("note", $"{i} {new string('x', 100)}");
        }
        Assert.StartsWith("4999 ", state.Load<string>("note").Single());
        // The failed attempt must be cleaned up too, which here removes the link.
        Assert.False(File.Exists(_path + ".new"));
    }

    /// <summary>Virus scanners do this with files that have just been written.</summary>
    [Fact]
    public async Task Another_program_may_lock_the_state_file_between_writes()
    {
        using var state = new StateFile(_path);
        var taken = 0;
        var last = 0;
        var isDone = false;
        var scanner = Task.Run(() =>
        {
            while (!Volatile.Read(ref isDone))
            {
                try
                {
                    using var file = new FileStream(_path, FileMode.Open, FileAccess.Read, FileShare.None);
                    Interlocked.Increment(ref taken);
                    Thread.Sleep(1);
                }
                catch (IOException)
                {
                    // The backend has it.
                }
            }
        });
        // Writes until the other task has held the file five times, or 100,000 times at most. A
        // Put that gave up on a locked file would end the test with an exception.
        for (; last < 100_000 && Volatile.Read(ref taken) < 5; last++) state.Put("note", $"{last} {new string('x', 3000)}");
        Volatile.Write(ref isDone, true);
        await scanner;
        // Written after the other task has ended, with last equal to the number of notes written.
        state.Put("counter", last);
        Assert.Equal([last], state.Load<int>("counter"));
    }

    public void Dispose() => Directory.Delete(Path.GetDirectoryName(_path)!, recursive: true);
}
