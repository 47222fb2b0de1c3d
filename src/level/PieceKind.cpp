/*
 * Gives EnumNames its table from names in text to the values of PieceKind. It is built on the
 * first call and handed out by reference after that.
 */
#include "level/PieceKind.h"

const std::map<std::string, PieceKind>& EnumNames<PieceKind>::Names()
{
	static const std::map<std::string, PieceKind> names = {{"plain", PieceKind::Plain}, {"random", PieceKind::Random},
	    {"colour bomb", PieceKind::ColourBomb}, {"laser", PieceKind::Laser}, {"time bomb", PieceKind::TimeBomb},
	    {"butterfly", PieceKind::Butterfly}, {"darts", PieceKind::Darts}, {"fruit", PieceKind::Fruit},
	    {"lily pad", PieceKind::LilyPad}, {"hard lily pad", PieceKind::HardLilyPad}, {"gift box", PieceKind::GiftBox},
	    {"dirt", PieceKind::Dirt}};
	return names;
}
