global using Ostra.Data;
global using Shared.Extension;
global using Shared.UI;
global using Shared.Utility;
