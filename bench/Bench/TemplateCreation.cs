using System.Text;

namespace Bench;

/// <summary>Creates 211 nodes, about as many as the battle screen has, from a template that has been read before.</summary>
public sealed class TemplateCreation : ICase
{
    public string Name => "211 nodes from a template";
    public double Budget => .2;

    public async Task<double> MeasureAsync()
    {
        Assets.AddSource(new Source());
        var template = Assets.Load<Template>("Prefab/Bench")!;
        var parent = Node.Create("parent");
        parent.MakeBox();
        Median.WarmUp(Create);
        return await Median.OfAsync(500, Create);

        void Create()
        {
            template.Create(parent).Destroy();
            Loop.Step(.01f);
        }
    }

    sealed class Source : IAssetSource
    {
        public IEnumerable<string> Below(string folder) => [];
        public byte[]? Read(string path) => path != "Prefab/Bench" ? null : Encoding.UTF8.GetBytes("""
            <Node>
              <Clip name="Show" y="0 40, .2 0"/>
              <Node repeat="70" size="60" at="top left" x="8">
                <Image color="#ff8a2b" size="fill-4"/>
                <Text value="12" px="18" bold="true"/>
              </Node>
            </Node>
            """);
    }
}
