namespace Engine;

/// <summary>Reads the clips of a node: tracks of "time value ease", with commas between.</summary>
sealed class ClipReader(Faults faults, Func<NodePlan, AttributeValue, IEnumerable<NodePlan>> find)
{
    public Clip Read(NodePlan player, Element element)
    {
        var name = element["name"]?.Text ?? "";
        if (name.Length == 0) faults.Add(element, "a clip needs a name");
        var clip = new Clip(name)
        {
            Loops = ValueParser.Read<bool>(element["loop"], faults) ?? false,
            Speed = ValueParser.Read<float>(element["speed"], faults) ?? 1,
            Next = element["then"]?.Text,
        };
        ReadTracks(clip, player, element);
        foreach (var key in element.Children)
        {
            if (key.Name == "Key") ReadTracks(clip, player, key);
            else faults.Add(key, $"\"{key.Name}\" does not belong in a clip");
        }
        if (element["call"] is { } calls) ReadCalls(clip, player, calls);
        var last = 0f;
        foreach (var track in clip.Tracks) last = MathF.Max(last, track.End);
        foreach (var call in clip.Events) last = MathF.Max(last, call.Time);
        clip.Length = ValueParser.Read<float>(element["length"], faults) ?? last;
        return clip;
    }

    void ReadTracks(Clip clip, NodePlan player, Element element)
    {
        var nodes = element["of"] is { } of ? find(player, of).ToArray() : [player];
        foreach (var (name, value) in element.Values)
        {
            if (name is "name" or "of" or "loop" or "then" or "speed" or "length" or "call") continue;
            foreach (var node in nodes)
            {
                if (node.ChannelOf(name) is not { } channel) faults.Add(value, $"{node.Name} has no \"{name}\" that a clip could change");
                else if (ReadKeys(channel, value) is { Length: > 0 } keys) clip.Tracks.Add(new Track(node.Number, channel, keys));
            }
        }
    }

    ClipKey[] ReadKeys(ClipChannel channel, AttributeValue value)
    {
        var keys = new List<ClipKey>();
        foreach (var part in value.Text.Split(',', StringSplitOptions.TrimEntries))
        {
            var (time, rest) = Split(part);
            if (!ValueParser.TryParseNumber(time, out var at))
            {
                faults.Add(value, $"\"{part}\" does not start with a time");
                continue;
            }
            if (keys.Count > 0 && at < keys[^1].Time) faults.Add(value, $"\"{part}\" is earlier than the keyframe before it");
            var ease = Ease.Linear;
            var lastWord = rest[(rest.LastIndexOf(' ') + 1)..];
            var endsWithWord = lastWord.Length > 0 && char.IsLetter(lastWord[0]);
            if (channel.Interpolates && endsWithWord && Enum.TryParse(lastWord, out ease)) rest = rest[..^lastWord.Length].TrimEnd();
            var read = ValueParser.Read(channel.Type, rest, out var fault);
            if (read is null) faults.Add(value, fault!);
            else keys.Add(new ClipKey(at, channel.Interpolates ? Interpolable.Pack(read) : default, channel.Interpolates ? null : read, ease));
        }
        return [.. keys];
    }

    void ReadCalls(Clip clip, NodePlan player, AttributeValue value)
    {
        var read = new List<ClipEvent>();
        foreach (var part in value.Text.Split(',', StringSplitOptions.TrimEntries))
        {
            var (time, rest) = Split(part);
            var (method, argument) = Split(rest);
            if (!ValueParser.TryParseNumber(time, out var at) || method.Length == 0)
            {
                faults.Add(value, $"\"{part}\" should be a time and a method");
                continue;
            }
            var call = new ClipEvent(at, method, argument.Length > 0 ? argument : null);
            if (player.Components.All(c => ClipMethods.Find(c.Type.Type, call) is null))
                faults.Add(value, $"{player.Name} has no method \"{method}\"");
            read.Add(call);
        }
        clip.Events.AddRange(read.OrderBy(call => call.Time));
    }

    static (string First, string Others) Split(string text)
    {
        var blank = text.IndexOf(' ');
        return blank < 0 ? (text, "") : (text[..blank], text[(blank + 1)..].Trim());
    }
}
