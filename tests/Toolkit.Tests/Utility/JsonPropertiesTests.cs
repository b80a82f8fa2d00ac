using System.Text;
using System.Text.Json;
using Shared.Utility;

namespace Shared.Tests.Utility;

public sealed class JsonPropertiesTests : ToolkitTest
{
    [Fact]
    public void Json_properties_are_read_in_order_and_an_unexpected_name_gives_the_default()
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes("""{"a":1,"name":null,"ids":[1,2,3],"b":true}"""));
        reader.Read();
        Assert.Equal(1, JsonProperties.ReadProperty("a", ref reader, 7));
        Assert.Null(JsonProperties.ReadProperty("name", ref reader, "x"));
        Assert.Equal([1, 2, 3], JsonProperties.ReadArrayProperty<int>("ids", ref reader)!);
        Assert.Equal(7, JsonProperties.ReadProperty("c", ref reader, 7));
        Assert.Contains("invalid name state propertyName:c / value:b / hasPropertyName:True / matchName:False", Lines(LogKind.Warning));
    }
}
