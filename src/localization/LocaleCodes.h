/*
 * Gives the codes of languages, regions and scripts as enums, so that a part of a Locale is a
 * small number whose name is the code itself. CodeNamed in Locale.cpp finds a member by the text
 * in a tag, and GetTag writes the name back. No member has a value written out, so each one is its
 * position in its list, with None at 0 for a part without a code. The ranges at the end hold the
 * last position of each list and must follow its length.
 */
#pragma once

#include "engine/base/Enum.h"

// Made by content/locales/make.py. Numbers begin with an underscore. Stored data counts on the order.

// clang-format off
namespace game::LanguageCodes::ISO6391
{
// EN is 38 and HI is 58 only because of what stands before them. A code inserted before HI would
// make it 59, and a stored 58 would then mean another language; one added after ZU moves none.
// Parse reads the first part of a tag from this list alone, so a language that has no code here
// can't come from a tag.
enum class Alpha2 : std::uint16_t
{
    None, AA, AB, AE, AF, AK, AM, AN, AR, AS, AV, AY, AZ, BA, BE, BG, BH, BI, BM, BN, BO, BR, BS, CA, CE, CH, CO, CR, CS, CU, CV,
    CY, DA, DE, DV, DZ, EE, EL, EN, EO, ES, ET, EU, FA, FF, FI, FJ, FO, FR, FY, GA, GD, GL, GN, GU, GV, HA, HE, HI, HO, HR, HT,
    HU, HY, HZ, IA, ID, IE, IG, II, IK, IO, IS, IT, IU, JA, JV, KA, KG, KI, KJ, KK, KL, KM, KN, KO, KR, KS, KU, KV, KW, KY, LA,
    LB, LG, LI, LN, LO, LT, LU, LV, MG, MH, MI, MK, ML, MN, MR, MS, MT, MY, NA, NB, ND, NE, NG, NL, NN, NO, NR, NV, NY, OC, OJ,
    OM, OR, OS, PA, PI, PL, PS, PT, QU, RM, RN, RO, RU, RW, SA, SC, SD, SE, SG, SI, SK, SL, SM, SN, SO, SQ, SR, SS, ST, SU, SV,
    SW, TA, TE, TG, TH, TI, TK, TL, TN, TO, TR, TS, TT, TW, TY, UG, UK, UR, UZ, VE, VI, VO, WA, WO, XH, YI, YO, ZA, ZH, ZU
};
}
namespace game::LanguageCodes::ISO6392
{
// With None there are 488 members, more than a byte can tell apart, so the 16 bits are needed.
// Locale.h declares this enum without its members, and both places must name the same underlying
// type. GetTag turns to this list when Alpha2 is None: FIL has no code of two letters, so its tag
// is "fil", which Parse does not read back.
enum class Alpha3B : std::uint16_t
{
    None, AAR, ABK, ACE, ACH, ADA, ADY, AFA, AFH, AFR, AIN, AKA, AKK, ALB, ALE, ALG, ALT, AMH, ANG, ANP, APA, ARA, ARC, ARG, ARM,
    ARN, ARP, ART, ARW, ASM, AST, ATH, AUS, AVA, AVE, AWA, AYM, AZE, BAD, BAI, BAK, BAL, BAM, BAN, BAQ, BAS, BAT, BEJ, BEL, BEM,
    BEN, BER, BHO, BIH, BIK, BIN, BIS, BLA, BNT, BOS, BRA, BRE, BTK, BUA, BUG, BUL, BUR, BYN, CAD, CAI, CAR, CAT, CAU, CEB, CEL,
    CHA, CHB, CHE, CHG, CHI, CHK, CHM, CHN, CHO, CHP, CHR, CHU, CHV, CHY, CMC, CNR, COP, COR, COS, CPE, CPF, CPP, CRE, CRH, CRP,
    CSB, CUS, CZE, DAK, DAN, DAR, DAY, DEL, DEN, DGR, DIN, DIV, DOI, DRA, DSB, DUA, DUM, DUT, DYU, DZO, EFI, EGY, EKA, ELX, ENG,
    ENM, EPO, EST, EWE, EWO, FAN, FAO, FAT, FIJ, FIL, FIN, FIU, FON, FRE, FRM, FRO, FRR, FRS, FRY, FUL, FUR, GAA, GAY, GBA, GEM,
    GEO, GER, GEZ, GIL, GLA, GLE, GLG, GLV, GMH, GOH, GON, GOR, GOT, GRB, GRC, GRE, GRN, GSW, GUJ, GWI, HAI, HAT, HAU, HAW, HEB,
    HER, HIL, HIM, HIN, HIT, HMN, HMO, HRV, HSB, HUN, HUP, IBA, IBO, ICE, IDO, III, IJO, IKU, ILE, ILO, INA, INC, IND, INE, INH,
    IPK, IRA, IRO, ITA, JAV, JBO, JPN, JPR, JRB, KAA, KAB, KAC, KAL, KAM, KAN, KAR, KAS, KAU, KAW, KAZ, KBD, KHA, KHI, KHM, KHO,
    KIK, KIN, KIR, KMB, KOK, KOM, KON, KOR, KOS, KPE, KRC, KRL, KRO, KRU, KUA, KUM, KUR, KUT, LAD, LAH, LAM, LAO, LAT, LAV, LEZ,
    LIM, LIN, LIT, LOL, LOZ, LTZ, LUA, LUB, LUG, LUI, LUN, LUO, LUS, MAC, MAD, MAG, MAH, MAI, MAK, MAL, MAN, MAO, MAP, MAR, MAS,
    MAY, MDF, MDR, MEN, MGA, MIC, MIN, MIS, MKH, MLG, MLT, MNC, MNI, MNO, MOH, MON, MOS, MUL, MUN, MUS, MWL, MWR, MYN, MYV, NAH,
    NAI, NAP, NAU, NAV, NBL, NDE, NDO, NDS, NEP, NEW, NIA, NIC, NIU, NNO, NOB, NOG, NON, NOR, NQO, NSO, NUB, NWC, NYA, NYM, NYN,
    NYO, NZI, OCI, OJI, ORI, ORM, OSA, OSS, OTA, OTO, PAA, PAG, PAL, PAM, PAN, PAP, PAU, PEO, PER, PHI, PHN, PLI, POL, PON, POR,
    PRA, PRO, PUS, QAA, QUE, RAJ, RAP, RAR, ROA, ROH, ROM, RUM, RUN, RUP, RUS, SAD, SAG, SAH, SAI, SAL, SAM, SAN, SAS, SAT, SCN,
    SCO, SEL, SEM, SGA, SGN, SHN, SID, SIN, SIO, SIT, SLA, SLO, SLV, SMA, SME, SMI, SMJ, SMN, SMO, SMS, SNA, SND, SNK, SOG, SOM,
    SON, SOT, SPA, SRD, SRN, SRP, SRR, SSA, SSW, SUK, SUN, SUS, SUX, SWA, SWE, SYC, SYR, TAH, TAI, TAM, TAT, TEL, TEM, TER, TET,
    TGK, TGL, THA, TIB, TIG, TIR, TIV, TKL, TLH, TLI, TMH, TOG, TON, TPI, TSI, TSN, TSO, TUK, TUM, TUP, TUR, TUT, TVL, TWI, TYV,
    UDM, UGA, UIG, UKR, UMB, UND, URD, UZB, VAI, VEN, VIE, VOL, VOT, WAK, WAL, WAR, WAS, WEL, WEN, WLN, WOL, XAL, XHO, YAO, YAP,
    YID, YOR, YPK, ZAP, ZBL, ZEN, ZGH, ZHA, ZND, ZUL, ZUN, ZXX, ZZA
};
// Holds just the codes that differ from the list above: DEU here is GER there, and ZHO is CHI.
// Other languages have nothing to name here and leave None. AreSame does not count None as a
// match, so two languages don't become equal by both lacking a code of this list. GetTag asks this
// list last.
enum class Alpha3T : std::uint16_t
{
    None, BOD, CES, CYM, DEU, ELL, EUS, FAS, FRA, HYE, ISL, KAT, MKD, MRI, MSA, MYA, NLD, RON, SLK, SQI, ZHO
};
}
namespace game::RegionCodes::ISO31662
{
// Some names are languages as well, such as AR and BE. In a tag the place decides: in "ar-AR" the
// first part is looked up among the languages, the second here. In code the namespaces and enum
// class keep the two apart, so one can't be assigned to the other without a cast.
enum class Alpha2 : std::uint16_t
{
    None, AD, AE, AF, AG, AI, AL, AM, AO, AQ, AR, AS, AT, AU, AW, AX, AZ, BA, BB, BD, BE, BF, BG, BH, BI, BJ, BL, BM, BN, BO, BQ,
    BR, BS, BT, BV, BW, BY, BZ, CA, CC, CD, CF, CG, CH, CI, CK, CL, CM, CN, CO, CR, CU, CV, CW, CX, CY, CZ, DE, DJ, DK, DM, DO,
    DZ, EC, EE, EG, EH, ER, ES, ET, FI, FJ, FK, FM, FO, FR, GA, GB, GD, GE, GF, GG, GH, GI, GL, GM, GN, GP, GQ, GR, GS, GT, GU,
    GW, GY, HK, HM, HN, HR, HT, HU, ID, IE, IL, IM, IN, IO, IQ, IR, IS, IT, JE, JM, JO, JP, KE, KG, KH, KI, KM, KN, KP, KR, KW,
    KY, KZ, LA, LB, LC, LI, LK, LR, LS, LT, LU, LV, LY, MA, MC, MD, ME, MF, MG, MH, MK, ML, MM, MN, MO, MP, MQ, MR, MS, MT, MU,
    MV, MW, MX, MY, MZ, NA, NC, NE, NF, NG, NI, NL, NO, NP, NR, NU, NZ, OM, PA, PE, PF, PG, PH, PK, PL, PM, PN, PR, PS, PT, PW,
    PY, QA, RE, RO, RS, RU, RW, SA, SB, SC, SD, SE, SG, SH, SI, SJ, SK, SL, SM, SN, SO, SR, SS, ST, SV, SX, SY, SZ, TC, TD, TF,
    TG, TH, TJ, TK, TL, TM, TN, TO, TR, TT, TV, TW, TZ, UA, UG, UM, US, UY, UZ, VA, VC, VE, VG, VI, VN, VU, WF, WS, YE, YT, ZA,
    ZM, ZW
};
// As long as Alpha2, but in the order of its own letters: position 1 is AD there and ABW here. A
// cast from one to the other therefore gives a different country. What ties the codes of one
// country together is a Region, filled in from ReferenceData.
enum class Alpha3 : std::uint16_t
{
    None, ABW, AFG, AGO, AIA, ALA, ALB, AND, ARE, ARG, ARM, ASM, ATA, ATF, ATG, AUS, AUT, AZE, BDI, BEL, BEN, BES, BFA, BGD, BGR,
    BHR, BHS, BIH, BLM, BLR, BLZ, BMU, BOL, BRA, BRB, BRN, BTN, BVT, BWA, CAF, CAN, CCK, CHE, CHL, CHN, CIV, CMR, COD, COG, COK,
    COL, COM, CPV, CRI, CUB, CUW, CXR, CYM, CYP, CZE, DEU, DJI, DMA, DNK, DOM, DZA, ECU, EGY, ERI, ESH, ESP, EST, ETH, FIN, FJI,
    FLK, FRA, FRO, FSM, GAB, GBR, GEO, GGY, GHA, GIB, GIN, GLP, GMB, GNB, GNQ, GRC, GRD, GRL, GTM, GUF, GUM, GUY, HKG, HMD, HND,
    HRV, HTI, HUN, IDN, IMN, IND, IOT, IRL, IRN, IRQ, ISL, ISR, ITA, JAM, JEY, JOR, JPN, KAZ, KEN, KGZ, KHM, KIR, KNA, KOR, KWT,
    LAO, LBN, LBR, LBY, LCA, LIE, LKA, LSO, LTU, LUX, LVA, MAC, MAF, MAR, MCO, MDA, MDG, MDV, MEX, MHL, MKD, MLI, MLT, MMR, MNE,
    MNG, MNP, MOZ, MRT, MSR, MTQ, MUS, MWI, MYS, MYT, NAM, NCL, NER, NFK, NGA, NIC, NIU, NLD, NOR, NPL, NRU, NZL, OMN, PAK, PAN,
    PCN, PER, PHL, PLW, PNG, POL, PRI, PRK, PRT, PRY, PSE, PYF, QAT, REU, ROU, RUS, RWA, SAU, SDN, SEN, SGP, SGS, SHN, SJM, SLB,
    SLE, SLV, SMR, SOM, SPM, SRB, SSD, STP, SUR, SVK, SVN, SWE, SWZ, SXM, SYC, SYR, TCA, TCD, TGO, THA, TJK, TKL, TKM, TLS, TON,
    TTO, TUN, TUR, TUV, TWN, TZA, UGA, UKR, UMI, URY, USA, UZB, VAT, VCT, VEN, VGB, VIR, VNM, VUT, WLF, WSM, YEM, ZAF, ZMB, ZWE
};
// Has no areas such as _419, which a Region must be able to hold, so Region::m_Numeric has the
// type of the UNM49 list below. The two lists share their type name and many member names, but not
// their values: _004 is 1 here and 4 there.
enum class Numeric : std::uint16_t
{
    None, _004, _008, _010, _012, _016, _020, _024, _028, _031, _032, _036, _040, _044, _048, _050, _051, _052, _056, _060, _064,
    _068, _070, _072, _074, _076, _084, _086, _090, _092, _096, _100, _104, _108, _112, _116, _120, _124, _132, _136, _140, _144,
    _148, _152, _156, _158, _162, _166, _170, _174, _175, _178, _180, _184, _188, _191, _192, _196, _203, _204, _208, _212, _214,
    _218, _222, _226, _231, _232, _233, _234, _238, _239, _242, _246, _248, _250, _254, _258, _260, _262, _266, _268, _270, _275,
    _276, _288, _292, _296, _300, _304, _308, _312, _316, _320, _324, _328, _332, _334, _336, _340, _344, _348, _352, _356, _360,
    _364, _368, _372, _376, _380, _384, _388, _392, _398, _400, _404, _408, _410, _414, _417, _418, _422, _426, _428, _430, _434,
    _438, _440, _442, _446, _450, _454, _458, _462, _466, _470, _474, _478, _480, _484, _492, _496, _498, _499, _500, _504, _508,
    _512, _516, _520, _524, _528, _531, _533, _534, _535, _540, _548, _554, _558, _562, _566, _570, _574, _578, _580, _581, _583,
    _584, _585, _586, _591, _598, _600, _604, _608, _612, _616, _620, _624, _626, _630, _634, _638, _642, _643, _646, _652, _654,
    _659, _660, _662, _663, _666, _670, _674, _678, _682, _686, _688, _690, _694, _702, _703, _704, _705, _706, _710, _716, _724,
    _728, _729, _732, _740, _744, _748, _752, _756, _760, _762, _764, _768, _772, _776, _780, _784, _788, _792, _795, _796, _798,
    _800, _804, _807, _818, _826, _831, _832, _833, _834, _840, _850, _854, _858, _860, _862, _876, _882, _887, _894
};
}
namespace game::RegionCodes::UNM49
{
// The value is not the number in the name: _419 is 151, its position. To get the number, take the
// name without its underscore, as Name in Locale.cpp does. Parse comes here when a part is no
// script and no Alpha2 region, so a country can be given by number as well as an area.
enum class Numeric : std::uint16_t
{
    None, _001, _002, _003, _004, _005, _008, _009, _010, _011, _012, _013, _014, _015, _016, _017, _018, _019, _020, _021, _024,
    _028, _029, _030, _031, _032, _034, _035, _036, _039, _040, _044, _048, _050, _051, _052, _053, _054, _056, _057, _060, _061,
    _064, _068, _070, _072, _074, _076, _084, _086, _090, _092, _096, _100, _104, _108, _112, _116, _120, _124, _132, _136, _140,
    _142, _143, _144, _145, _148, _150, _151, _152, _154, _155, _156, _158, _162, _166, _170, _174, _175, _178, _180, _184, _188,
    _191, _192, _196, _202, _203, _204, _208, _212, _214, _218, _222, _226, _231, _232, _233, _234, _238, _239, _242, _246, _248,
    _250, _254, _258, _260, _262, _266, _268, _270, _275, _276, _288, _292, _296, _300, _304, _308, _312, _316, _320, _324, _328,
    _332, _334, _336, _340, _344, _348, _352, _356, _360, _364, _368, _372, _376, _380, _384, _388, _392, _398, _400, _404, _408,
    _410, _414, _417, _418, _419, _422, _426, _428, _430, _434, _438, _440, _442, _446, _450, _454, _458, _462, _466, _470, _474,
    _478, _480, _484, _492, _496, _498, _499, _500, _504, _508, _512, _516, _520, _524, _528, _531, _533, _534, _535, _540, _548,
    _554, _558, _562, _566, _570, _574, _578, _580, _581, _583, _584, _585, _586, _591, _598, _600, _604, _608, _612, _616, _620,
    _624, _626, _630, _634, _638, _642, _643, _646, _652, _654, _659, _660, _662, _663, _666, _670, _674, _678, _680, _682, _686,
    _688, _690, _694, _702, _703, _704, _705, _706, _710, _716, _724, _728, _729, _732, _740, _744, _748, _752, _756, _760, _762,
    _764, _768, _772, _776, _780, _784, _788, _792, _795, _796, _798, _800, _804, _807, _818, _826, _830, _831, _832, _833, _834,
    _840, _850, _854, _858, _860, _862, _876, _882, _887, _894
};
}
namespace game::ScriptCodes::ISO15924
{
// Apart from None, each name has four letters, while the regions that Parse knows have two letters
// or three digits. So no part of a tag can be both, and Parse can try the scripts first. The order
// is not quite alphabetical: PLRD is 138 and PIQD is 139, and sorting the list would swap them.
enum class Alpha4 : std::uint16_t
{
    None, ADLM, AFAK, AGHB, AHOM, ARAB, ARAN, ARMI, ARMN, AVST, BALI, BAMU, BASS, BATK, BENG, BHKS, BLIS, BOPO, BRAH, BRAI, BUGI,
    BUHD, CAKM, CANS, CARI, CHAM, CHER, CIRT, COPT, CPMN, CPRT, CYRL, CYRS, DEVA, DOGR, DSRT, DUPL, EGYD, EGYH, EGYP, ELBA, ELYM,
    ETHI, GEOK, GEOR, GLAG, GONG, GONM, GOTH, GRAN, GREK, GUJR, GURU, HANB, HANG, HANI, HANO, HANS, HANT, HATR, HEBR, HIRA, HLUW,
    HMNG, HMNP, HRKT, HUNG, INDS, ITAL, JAMO, JAVA, JPAN, JURC, KALI, KANA, KHAR, KHMR, KHOJ, KITL, KITS, KNDA, KORE, KPEL, KTHI,
    LANA, LAOO, LATF, LATG, LATN, LEKE, LEPC, LIMB, LINA, LINB, LISU, LOMA, LYCI, LYDI, MAHJ, MAKA, MAND, MANI, MARC, MAYA, MEDF,
    MEND, MERC, MERO, MLYM, MODI, MONG, MOON, MROO, MTEI, MULT, MYMR, NAND, NARB, NBAT, NEWA, NKDB, NKGB, NKOO, NSHU, OGAM, OLCK,
    ORKH, ORYA, OSGE, OSMA, PALM, PAUC, PERM, PHAG, PHLI, PHLP, PHLV, PHNX, PLRD, PIQD, PRTI, QAAA, QABX, RJNG, ROHG, RORO, RUNR,
    SAMR, SARA, SARB, SAUR, SGNW, SHAW, SHRD, SHUI, SIDD, SIND, SINH, SOGD, SOGO, SORA, SOYO, SUND, SYLO, SYRC, SYRE, SYRJ, SYRN,
    TAGB, TAKR, TALE, TALU, TAML, TANG, TAVT, TELU, TENG, TFNG, TGLG, THAA, THAI, TIBT, TIRH, UGAR, VAII, VISP, WARA, WCHO, WOLE,
    XPEO, XSUX, YIII, ZANB, ZINH, ZMTH, ZSYE, ZSYM, ZXXX, ZYYY, ZZZZ
};
// Runs by number, while Alpha4 runs by letters. Both end at 199, yet position 1 is _020 here and
// ADLM there, so a position in one says nothing about the other. A Script holds and compares
// Alpha4.
enum class Numeric : std::uint16_t
{
    None, _020, _030, _040, _050, _060, _070, _080, _085, _090, _095, _100, _101, _105, _106, _115, _116, _120, _123, _124, _125,
    _126, _127, _128, _130, _131, _132, _133, _134, _135, _136, _137, _138, _139, _140, _141, _142, _145, _159, _160, _161, _165,
    _166, _167, _170, _175, _176, _199, _200, _201, _202, _204, _206, _210, _211, _212, _215, _216, _217, _218, _219, _220, _221,
    _225, _226, _227, _230, _239, _240, _241, _250, _259, _260, _261, _262, _263, _265, _280, _281, _282, _283, _284, _285, _286,
    _287, _288, _290, _291, _292, _293, _300, _302, _305, _310, _311, _312, _313, _314, _315, _316, _317, _318, _319, _320, _321,
    _322, _323, _324, _325, _326, _327, _328, _329, _330, _331, _332, _333, _334, _335, _336, _337, _338, _339, _340, _343, _344,
    _345, _346, _347, _348, _349, _350, _351, _352, _353, _354, _355, _356, _357, _358, _359, _360, _361, _362, _363, _364, _365,
    _366, _367, _370, _371, _372, _373, _398, _399, _400, _401, _402, _403, _410, _411, _412, _413, _420, _430, _435, _436, _437,
    _438, _439, _440, _445, _450, _451, _460, _470, _480, _499, _500, _501, _502, _503, _505, _510, _520, _530, _550, _570, _610,
    _620, _755, _900, _949, _993, _994, _995, _996, _997, _998, _999
};
}
// clang-format on

namespace engine
{
// The first and the last value, both included: 185 members with None end with ZU at 184. C++ wants
// a specialization declared before the first use that would instantiate the template for that
// type, so these stand in the header, right behind the enums.
template <>
inline constexpr sEnumRange ENUM_RANGE<game::LanguageCodes::ISO6391::Alpha2>{0, 184};
// The longest list; ZZA is 487.
template <>
inline constexpr sEnumRange ENUM_RANGE<game::LanguageCodes::ISO6392::Alpha3B>{0, 487};
// Twenty codes after None, the last being ZHO.
template <>
inline constexpr sEnumRange ENUM_RANGE<game::LanguageCodes::ISO6392::Alpha3T>{0, 20};
// The three ISO31662 lists have 249 codes each. A country added to all of them moves all three
// ranges to 250.
template <>
inline constexpr sEnumRange ENUM_RANGE<game::RegionCodes::ISO31662::Alpha2>{0, 249};
template <>
inline constexpr sEnumRange ENUM_RANGE<game::RegionCodes::ISO31662::Alpha3>{0, 249};
template <>
inline constexpr sEnumRange ENUM_RANGE<game::RegionCodes::ISO31662::Numeric>{0, 249};
// The areas make this list 33 longer than the numbers of ISO31662, so the two ranges are not
// interchangeable.
template <>
inline constexpr sEnumRange ENUM_RANGE<game::RegionCodes::UNM49::Numeric>{0, 282};
// ZZZZ is 199. A script added behind it makes this 200, and leaves the stored positions as they
// are.
template <>
inline constexpr sEnumRange ENUM_RANGE<game::ScriptCodes::ISO15924::Alpha4>{0, 199};
template <>
inline constexpr sEnumRange ENUM_RANGE<game::ScriptCodes::ISO15924::Numeric>{0, 199};
}
