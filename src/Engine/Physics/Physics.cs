using nkast.Aether.Physics2D.Dynamics;
using nkast.Aether.Physics2D.Dynamics.Contacts;
using Flat = nkast.Aether.Physics2D.Common.Vector2;

namespace Engine;

/// <summary>
/// Simulates bodies that fall, roll and push each other, in two dimensions: z is ignored. It runs in fixed steps
/// whatever the frame rate, and shows positions interpolated between the last two steps, so that nothing stutters.
/// </summary>
public static class Physics
{
    const float StepSeconds = .02f;

    static readonly List<RigidBody> Bodies = [];
    static readonly List<(Collider One, Collider Other, bool Begins)> Contacts = [];
    static World _world = NewWorld();
    static float _unsimulatedSeconds;

    /// <summary>Whether the simulation runs. Code that stops it must start it again before leaving the scene.</summary>
    public static bool Running { get; set; } = true;

    internal static void Step()
    {
        if (!Running || Bodies.Count == 0) return;
        for (_unsimulatedSeconds += Time.Delta; _unsimulatedSeconds >= StepSeconds; _unsimulatedSeconds -= StepSeconds)
        {
            foreach (var body in Bodies) body.BeforeStep();
            _world.Step(StepSeconds);
            foreach (var body in Bodies) body.AfterStep();
            ReportContacts();
        }
        foreach (var body in Bodies) body.Show(_unsimulatedSeconds / StepSeconds);
    }

    /// <summary>
    /// Reports contacts after the step, as listeners may change and destroy bodies. Both colliders hear of a contact before the next one is reported.
    /// </summary>
    static void ReportContacts()
    {
        for (var i = 0; i < Contacts.Count; i++)
        {
            var (one, other, begins) = Contacts[i];
            if (begins && !(one.IsInWorld && other.IsInWorld)) continue;
            if (one.IsInWorld) one.ReportContact(other, begins);
            if (other.IsInWorld && (one.IsInWorld || !begins)) other.ReportContact(one, begins);
        }
        Contacts.Clear();
    }

    internal static void Add(RigidBody body)
    {
        _world.Add(body.Body);
        Bodies.Add(body);
    }

    internal static void Remove(RigidBody body)
    {
        _world.Remove(body.Body);
        Bodies.Remove(body);
    }

    internal static void Reset()
    {
        Contacts.Clear();
        Bodies.Clear();
        _world = NewWorld();
        _unsimulatedSeconds = 0;
        Running = true;
    }

    static World NewWorld()
    {
        var world = new World(new Flat(0, -9.81f));
        world.ContactManager.BeginContact = contact =>
        {
            RecordContact(contact, begins: true);
            return true;
        };
        world.ContactManager.EndContact = contact => RecordContact(contact, begins: false);
        return world;
    }

    static void RecordContact(Contact contact, bool begins)
    {
        if (contact.FixtureA.Tag is Collider one && contact.FixtureB.Tag is Collider other) Contacts.Add((one, other, begins));
    }
}
