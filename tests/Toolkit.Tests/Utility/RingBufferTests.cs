/*
 * Checks the order in which a ring buffer lists its entries, both partly filled and after
 * wrapping.
 */
using Shared.Utility;

namespace Shared.Tests.Utility;

public sealed class RingBufferTests : ToolkitTest
{
    [Fact]
    public void A_ring_buffer_lists_the_newest_entry_first_and_then_from_the_oldest()
    {
        var ring = new RingBuffer<string>(3) { "a", "b" };
        Assert.Equal(["b", null, "a"], ring);
        ring.Add("c");
        ring.Add("d");
        // With three slots, d has replaced a, so b is now the oldest.
        Assert.Equal(["d", "b", "c"], ring);
    }
}
