namespace Kestrune;

/// <summary>Names of the form fields of a request.</summary>
public static class RequestParamKey
{
    public const string Td = "td";             // backend user id
    public const string Tn = "tn";             // session token, in clear
    public const string Rpt = "rpt";           // platform at registration
    public const string Lgtn = "lgtn";         // login token
    public const string Sgi = "sgi";           // tracking point
    public const string Psp = "psp";           // paid currency spent
    public const string Fsp = "fsp";           // free currency spent
    public const string Tcsp = "tcsp";         // tickets spent
    public const string Tcd = "tcd";           // ticket id
    public const string Otd = "otd";           // validate id
    public const string Am = "am";             // amount
    public const string Odl = "odl";           // goods bought
    public const string Afdl = "afdl";         // free currency acquired
    public const string Rvdl = "rvdl";         // free currency received
    public const string Ncn = "ncn";           // nickname
    public const string Bpd = "bpd";           // highest total power
    public const string Mpt = "mpt";           // platform at migration
    public const string Rd = "rd";             // migration id
    public const string Miu = "miu";           // migration user id
    public const string Actp = "actp";         // action log type
    public const string Prms = "prms";         // action log parameters
    public const string Gtod = "gtod";         // displayable id of another player
    public const string Thb = "thb";           // thumbnail
    public const string Lv = "lv";             // level
    public const string Elm = "elm";           // title
    public const string Dcp = "dcp";           // deck power
    public const string Rmp = "rmp";           // room power
    public const string Ire = "ire";           // room edited
    public const string Clt = "clt";           // credit age limit
    public const string Rotd = "rotd";         // route id
    public const string Trp = "trp";           // highest deck power
    public const string Tvas = "tvas";         // compensations claimed
    public const string Evid = "evid";         // event id
    public const string Grs = "grs";           // ranking score
    public const string Grrm = "grrm";         // first rank
    public const string Grrx = "grrx";         // last rank
    public const string Rvas = "rvas";         // offer wall rewards claimed
    public const string Rvtr = "rvtr";         // external payments claimed
    public const string Iov = "iov";           // age confirmation
    public const string Lad = "lad";           // language
    public const string Udqt = "udqt";         // kind of deletion request
}
