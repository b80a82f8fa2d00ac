using System.Buffers.Binary;

namespace Ostra.Tests.Safety;

/// <summary>The contents of the player's database and of the backend's state file at one moment.</summary>
/// <param name="Journal">Changes that are not yet in the database's own file.</param>
public readonly record struct Moment(byte[] Database, byte[] Journal, byte[] Book, string Name)
{
    static string DatabasePath => new DatabaseLocation().FilePath;

    public void PutBack(string book)
    {
        foreach (var ending in DatabaseLocation.CompanionSuffixes) File.Delete(DatabasePath + ending);
        File.WriteAllBytes(DatabasePath, Database);
        if (Journal.Length > 0) File.WriteAllBytes(DatabasePath + "-wal", Journal);
        File.WriteAllBytes(book, Book);
    }
}

/// <summary>
/// Finds every moment at which the game can end during an action: after each transaction of the database, and after each line of the
/// backend's file. Both files only grow meanwhile, and the requests in between show their order. Can also lose a request or its answer.
/// </summary>
public sealed class Recorder(HttpMessageHandler backend, string book) : DelegatingHandler(backend)
{
    const string ActionLog = "/api/act";
    const int HeaderSize = 32, FrameHeaderSize = 24;

    readonly List<(long Journal, long Book, string Name)> _marks = [];
    byte[] _database = [];
    (int Request, Loss Loss) _lost = (-1, Loss.None);
    bool _isRunning;

    static string DatabasePath => new DatabaseLocation().FilePath;

    /// <summary>How many requests the action has made, without those of the action log.</summary>
    public int Requests { get; private set; }

    public Moment Begin()
    {
        RecordStore.Instance.Close();   // merges the journal into the database file, and begins a new one
        _database = File.ReadAllBytes(DatabasePath);
        _marks.Clear();
        _isRunning = true;
        Requests = 0;
        Mark("the beginning");
        return new(_database, [], Read(book), "before");
    }

    /// <summary>Counts requests from now on, and loses the one with this number, or the answer to it.</summary>
    public void Lose(int request, Loss loss) => (_isRunning, Requests, _lost) = (true, 0, (request, loss));

    public List<Moment> End()
    {
        Mark("the end");
        _isRunning = false;
        Assert.Equal(_database, File.ReadAllBytes(DatabasePath));
        var journal = Read(DatabasePath + "-wal");
        var lines = Read(book);
        var changes = Changes(journal);
        var entries = Lines(lines);
        var moments = new List<Moment>();
        var atJournal = _marks[0].Journal;
        var atBook = _marks[0].Book;
        foreach (var (journalEnd, bookEnd, name) in _marks.Skip(1))
        {
            foreach (var entry in entries.Where(entry => entry > atBook && entry <= bookEnd)) Add(atJournal, atBook = entry, name);
            foreach (var change in changes.Where(change => change > atJournal && change <= journalEnd)) Add(atJournal = change, atBook, name);
        }
        return moments;

        void Add(long journalEnd, long bookEnd, string name) =>
            moments.Add(new(_database, journal[..(int)journalEnd], lines[..(int)bookEnd], $"{moments.Count + 1}, before {name}"));
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var path = request.RequestUri!.AbsolutePath;
        if (!_isRunning || path == ActionLog) return await base.SendAsync(request, cancellationToken);
        var loss = Requests++ == _lost.Request ? _lost.Loss : Loss.None;
        Mark($"{path} is asked");
        await Task.Yield();   // like a real connection, never answers at once
        if (loss == Loss.Request) throw new HttpRequestException("no way there");
        var answer = await base.SendAsync(request, cancellationToken);
        Mark($"{path} is answered");
        return loss == Loss.Answer ? throw new HttpRequestException("no way back") : answer;
    }

    void Mark(string name)
    {
        lock (_marks) _marks.Add((Size(DatabasePath + "-wal"), Size(book), name));
    }

    /// <summary>Finds where transactions end: only their last frame contains the size of the database.</summary>
    static List<long> Changes(byte[] journal)
    {
        var ends = new List<long>();
        if (journal.Length < HeaderSize) return ends;
        var frame = FrameHeaderSize + (int)BinaryPrimitives.ReadUInt32BigEndian(journal.AsSpan(8));
        for (var start = HeaderSize; start + frame <= journal.Length; start += frame)
            if (BinaryPrimitives.ReadUInt32BigEndian(journal.AsSpan(start + 4)) != 0) ends.Add(start + frame);
        return ends;
    }

    static List<long> Lines(byte[] book) => [.. Enumerable.Range(0, book.Length).Where(place => book[place] == '\n').Select(place => place + 1L)];

    static long Size(string path) => File.Exists(path) ? new FileInfo(path).Length : 0;

    static byte[] Read(string path)
    {
        if (!File.Exists(path)) return [];
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        return bytes;
    }
}
